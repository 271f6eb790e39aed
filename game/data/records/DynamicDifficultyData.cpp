#include "game/data/records/DynamicDifficultyData.h"

#include <algorithm>

#include "engine/Log.h"

namespace quillmoor {

void DynamicDifficultyData::MergeWithOther(const BaseData& other) {
  const auto* copy = dynamic_cast<const DynamicDifficultyData*>(&other);
  if (!copy) return engine::Log::Error("[DynamicDifficultyData] Failed to cast other");
  currentDifficulty = std::max(currentDifficulty, copy->currentDifficulty);
  const std::vector<int>& theirs = copy->matchHistory;
  const auto [mine, fork] = std::ranges::mismatch(matchHistory, theirs);
  const bool isSameStart = mine == matchHistory.end() || fork == theirs.end();
  if (isSameStart) {
    if (theirs.size() > matchHistory.size()) matchHistory = theirs;
  } else {
    matchHistory.insert(matchHistory.end(), fork, theirs.end());
  }
}

}  // namespace quillmoor
