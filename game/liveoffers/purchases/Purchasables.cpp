#include "game/liveoffers/purchases/Purchasables.h"

#include "services/publisher/Tidewell.h"

namespace zephro::offers {

using namespace engine;
using services::Tidewell;

void FreePurchase::Purchase() {
  purchaseStarted();
  purchasePaid();
}

void IAPPurchase::Purchase() {
  purchaseStarted();
  _bridge->PurchaseIAP(_productId);
}
std::string IAPPurchase::GetLocalizedPrice() const {
  return Tidewell::GetLocalizedProductPrice(_productId);
}

bool VirtualCurrencyPurchase::CanAfford() {
  return _bridge->CurrencyAvailability(_currency, _amount);
}
/// The coins go in the same moment in which the goods come, and both are saved together.
void VirtualCurrencyPurchase::Purchase() {
  purchaseStarted();
  if (!CanAfford()) return purchaseFailed();
  _bridge->CurrencyDebit(_currency, _amount);
  purchasePaid();
}

bool RewardedVideoPurchase::CanAfford() {
  return Tidewell::IsRewardedVideoAvailable(true);
}
void RewardedVideoPurchase::Purchase() {
  if (_videosLeft > 0) return;
  purchaseStarted();
  _videosLeft = _amount;
  _bridge->ShowRewardedVideo({*this, &RewardedVideoPurchase::OnVideoEnd});
}
Task<> RewardedVideoPurchase::ShowNext() {
  co_await CancelledBy(Life());
  const int number = _amount - _videosLeft + 1;
  if (!co_await _bridge->WaitForVideo(number, _amount)) co_return OnVideoEnd(false);
  _bridge->ShowRewardedVideo({*this, &RewardedVideoPurchase::OnVideoEnd});
}
void RewardedVideoPurchase::OnVideoEnd(bool isWatched) {
  _videosLeft = isWatched ? _videosLeft - 1 : 0;
  if (!isWatched) return purchaseFailed();
  if (_videosLeft > 0) return ShowNext().Forget();
  purchasePaid();
}

}  // namespace zephro::offers
