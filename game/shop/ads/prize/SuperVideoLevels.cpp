#include "game/shop/ads/prize/SuperVideoLevels.h"

#include "game/shop/ads/prize/SuperRVManager.h"

namespace quillmoor {

COMPONENT(SuperVideoLevels, LevelListener)

void SuperVideoLevels::OnReported(const LevelFacts&) {
  SuperRVManager::OnLevelCompleted();
}

}  // namespace quillmoor
