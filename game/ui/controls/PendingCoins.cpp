#include "game/ui/controls/PendingCoins.h"

#include "game/ui/controls/CoinCountUI.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

PendingCoins::PendingCoins(int coins) {
  Keep(coins);
}

PendingCoins::PendingCoins(const std::vector<Reward>& gift) : PendingCoins(RewardPanel::CoinsIn(gift)) {}

void PendingCoins::Keep(int coins) {
  if (coins == _coins) return;
  _all += coins - _coins;
  _coins = coins;
  CoinCountUI::CountAll();
}

}  // namespace quillmoor
