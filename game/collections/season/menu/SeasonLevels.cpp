#include "game/collections/season/menu/SeasonLevels.h"

#include "game/collections/SeasonPassManager.h"

namespace quillmoor {

COMPONENT(SeasonLevels, LevelListener)

void SeasonLevels::OnWon(const LevelFacts& level) {
  if (level.mode != EGameFlowState::BusCalendarMiniGame)
    SeasonPassManager::AddLevelCurrency(PlacementType::LevelComplete);
}

}  // namespace quillmoor
