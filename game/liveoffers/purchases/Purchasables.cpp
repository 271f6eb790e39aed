#include "game/liveoffers/purchases/Purchasables.h"

#include "engine/time/Device.h"
#include "game/core/SavedFiles.h"
#include "game/liveoffers/conditions/TimeConditions.h"
#include "game/liveoffers/offers/Feature.h"
#include "services/publisher/Tidewell.h"

namespace zephro::offers {

using namespace engine;
using quillmoor::SavedFiles;
using services::Tidewell;

namespace {
constexpr const char* kWatched = "Feature.WatchedVideos";
}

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
  if (_isRunning) return;
  _watched = Watched();
  _isRunning = true;
  purchaseStarted();
  _bridge->ShowRewardedVideo({*this, &RewardedVideoPurchase::OnVideoEnd});
}
Task<> RewardedVideoPurchase::ShowNext() {
  co_await CancelledBy(Life());
  if (!co_await _bridge->WaitForVideo(Watched() + 1, _amount)) co_return OnVideoEnd(false);
  _bridge->ShowRewardedVideo({*this, &RewardedVideoPurchase::OnVideoEnd});
}
void RewardedVideoPurchase::OnVideoEnd(bool isWatched) {
  if (!isWatched) {
    _isRunning = false;
    return purchaseFailed();
  }
  const int watched = Watched() + 1;
  if (watched < _amount) {
    Remember(watched);
    if (_isRunning) ShowNext().Forget();
    return;
  }
  // One that comes late finds the purchase ended, and nothing would be given for it.
  if (!std::exchange(_isRunning, false)) purchaseStarted();
  purchasePaid();
  Remember(0);  // the goods are saved by now
}

void RewardedVideoPurchase::LinkToFeature(const Feature& feature) {
  _feature = feature;
  _countsUntil.Link(feature.id);
  _watched = SavedFiles::Preferences().GetInt(kWatched + feature.id);
}

/// When the offer comes again, it begins anew. Whoever is between two videos at its end goes on.
int RewardedVideoPurchase::Watched() const {
  const bool isOver = _countsUntil.IsSet() && Device::LocalNow() > _countsUntil.Get();
  return isOver && !_isRunning ? 0 : _watched;
}

/// Written at once: the game may be ended while the next video shows.
void RewardedVideoPurchase::Remember(int watched) {
  _watched = watched;
  if (!_feature) return;
  const auto* times = _feature->GetCondition<TimeConditions>();
  times ? _countsUntil.Set(Device::LocalNow() + times->GetRemainingTime()) : _countsUntil.Clear();
  SavedFiles::Preferences().SetInt(kWatched + _feature->id, watched);
  SavedFiles::Preferences().Save();
}

}  // namespace zephro::offers
