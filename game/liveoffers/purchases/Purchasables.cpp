#include "game/liveoffers/purchases/Purchasables.h"

#include "services/publisher/Tidewell.h"

namespace zephro::offers {

void FreePurchase::Purchase() {
  purchaseStarted();
  purchasePaid();
}

void IAPPurchase::Purchase() {
  purchaseStarted();
  _bridge->PurchaseIAP(_productId);
}
std::string IAPPurchase::GetLocalizedPrice() const {
  return services::Tidewell::GetLocalizedProductPrice(_productId);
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
  return services::Tidewell::IsRewardedVideoAvailable(true);
}
void RewardedVideoPurchase::Purchase() {
  purchaseStarted();
  _videosLeft = _amount;
  ShowNext();
}
void RewardedVideoPurchase::ShowNext() {
  _bridge->ShowRewardedVideo({*this, &RewardedVideoPurchase::OnVideoEnd});
}
void RewardedVideoPurchase::OnVideoEnd(bool isWatched) {
  if (!isWatched) return purchaseFailed();
  if (--_videosLeft > 0) return ShowNext();
  purchasePaid();
}

}  // namespace zephro::offers
