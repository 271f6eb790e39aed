#include "game/collections/season/menu/SeasonLevelListener.h"

#include "game/collections/SeasonPassManager.h"

namespace quillmoor {

COMPONENT(SeasonLevelListener, LevelListener)

void SeasonLevelListener::OnWon(const LevelFacts& level) {
  if (level.mode != EGameFlowState::BusCalendarMiniGame)
    SeasonPassManager::AddLevelCurrency(PlacementType::LevelComplete);
}

}  // namespace quillmoor
