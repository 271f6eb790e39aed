#include "game/shop/piggy/PiggyBankLevelListener.h"

#include "game/shop/piggy/PiggyManager.h"

namespace quillmoor {

COMPONENT(PiggyBankLevelListener, LevelListener)

void PiggyBankLevelListener::OnWon(const LevelFacts& level) {
  if (level.mode == EGameFlowState::BusCalendarMiniGame) return;
  _contentBefore = PiggyManager::content();
  PiggyManager::AddCoins(PiggyManager::amountPerWin());
}

}  // namespace quillmoor
