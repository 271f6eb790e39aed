#include "game/ui/controls/WrappedCoins.h"

#include "game/ui/controls/CoinCountUI.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

WrappedCoins::WrappedCoins(const std::vector<Reward>& gift) : _coins(RewardPanel::CoinsIn(gift)) {
  if (_coins == 0) return;
  _all += _coins;
  CoinCountUI::HoldBack(0);
}

WrappedCoins::~WrappedCoins() {
  if (_coins == 0) return;
  _all -= _coins;
  CoinCountUI::CountAll();
}

}  // namespace quillmoor
