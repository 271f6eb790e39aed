#include "game/ui/controls/WrappedCoins.h"

#include "game/ui/controls/CoinCountUI.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

WrappedCoins::WrappedCoins(int coins) {
  Keep(coins);
}

WrappedCoins::WrappedCoins(const std::vector<Reward>& gift) : WrappedCoins(RewardPanel::CoinsIn(gift)) {}

void WrappedCoins::Keep(int coins) {
  if (coins == _coins) return;
  _all += coins - _coins;
  _coins = coins;
  CoinCountUI::CountAll();
}

}  // namespace quillmoor
