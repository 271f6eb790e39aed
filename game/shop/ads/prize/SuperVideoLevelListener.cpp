#include "game/shop/ads/prize/SuperVideoLevelListener.h"

#include "game/shop/ads/prize/SuperRVManager.h"

namespace quillmoor {

COMPONENT(SuperVideoLevelListener, LevelListener)

void SuperVideoLevelListener::OnReported(const LevelFacts& level) {
  if (level.mode != EGameFlowState::BusCalendarMiniGame) SuperRVManager::OnLevelCompleted();
}

}  // namespace quillmoor
