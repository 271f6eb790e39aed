#include "game/shop/piggy/PiggyLevels.h"

#include "game/shop/piggy/PiggyManager.h"

namespace quillmoor {

COMPONENT(PiggyLevels, LevelListener)

void PiggyLevels::OnWon(const LevelFacts& level) {
  if (level.mode == EGameFlowState::BusCalendarMiniGame) return;
  _contentBefore = PiggyManager::content();
  PiggyManager::AddCoins(PiggyManager::amountPerWin());
}

}  // namespace quillmoor
