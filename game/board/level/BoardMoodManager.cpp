#include "game/board/level/BoardMoodManager.h"

#include <algorithm>
#include <set>

#include "game/board/Block.h"

namespace quillmoor {

using namespace engine;

void BoardMoodManager::SetMood(float mood) {
  _mood = mood;
  onMoodChange(_mood);
}

void BoardMoodManager::ResetMood(bool forceExcited) {
  SetMood(forceExcited ? EXCITED_MOOD_VALUE : DEFAULT_MOOD_VALUE);
}

void BoardMoodManager::CalculateMood(const std::vector<int>& activeBlocks,
                                     const std::vector<int>& allOtherBlocks,
                                     const std::vector<int>& trayBlocks, int traySize, Ref<Block> lastBlock) {
  constexpr size_t kFewBlocks = 9;
  std::set<int> colours;
  for (const auto* list : {&activeBlocks, &allOtherBlocks, &trayBlocks})
    colours.insert(list->begin(), list->end());
  const size_t total = activeBlocks.size() + allOtherBlocks.size() + trayBlocks.size();
  const bool isMerging = lastBlock && std::ranges::count(trayBlocks, lastBlock->colorIndex) > 2;
  if (total <= kFewBlocks || std::ssize(colours) <= traySize / 2 || isMerging) {
    SetMood(EXCITED_MOOD_VALUE);
  } else {
    SetMood(std::ssize(trayBlocks) < traySize - 1 ? DEFAULT_MOOD_VALUE : SAD_MOOD_VALUE);
  }
}

}  // namespace quillmoor
