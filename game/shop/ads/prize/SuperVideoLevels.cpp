#include "game/shop/ads/prize/SuperVideoLevels.h"

#include "game/shop/ads/prize/SuperRVManager.h"

namespace quillmoor {

COMPONENT(SuperVideoLevels, LevelListener)

void SuperVideoLevels::OnReported(const LevelFacts& level) {
  if (level.mode != EGameFlowState::BusCalendarMiniGame) SuperRVManager::OnLevelCompleted();
}

}  // namespace quillmoor
