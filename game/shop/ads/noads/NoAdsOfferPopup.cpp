#include "game/shop/ads/noads/NoAdsOfferPopup.h"

#include "engine/content/Template.h"
#include "engine/ui/Label.h"
#include "game/shop/ads/noads/NoAdsOfferManager.h"
#include "game/shop/kit/PurchaseButton.h"

namespace quillmoor {

using namespace engine;
using Step = NoAdsOfferManager::Step;

COMPONENT(NoAdsOfferPopup, BundlePopup, _countDownTxt, _countDown)

void NoAdsOfferPopup::Open(const PopupParameters& parameters) {
  Template::Load("shop/no-ads/no-ads-offer")->Show().FindBelow<NoAdsOfferPopup>()->TryShow(parameters);
}

void NoAdsOfferPopup::Awake() {
  BundlePopup::Awake();
  BuyButton().onClick.Add({*this, [] { NoAdsOfferManager::TrackOfferFunnel(Step::OfferPurchaseStart); }});
}

void NoAdsOfferPopup::Show(bool isInstant) {
  Popup::Show(isInstant);
  const auto sale = NoAdsOfferManager::SaleNow(IAPPlacementType::Popup);
  if (!sale) return Hide();  // it has gone since it was due
  Offer(*sale, NoAdsOfferManager::Discount());
  CountDown().Forget();
  NoAdsOfferManager::TrackOfferFunnel(Step::OfferImpression);
}

Task<> NoAdsOfferPopup::CountDown() {
  co_await CancelledBy(_counting.Restart());
  while (true) {
    const std::string left = NoAdsOfferManager::GetTimeLeftString();
    _countDown->SetActive(!left.empty());
    if (left.empty()) co_return;
    _countDownTxt->SetText(left);
    co_await RealSeconds(1);
  }
}

void NoAdsOfferPopup::OnBought() {
  NoAdsOfferManager::TrackOfferFunnel(Step::OfferPurchaseConfirm);
  BundlePopup::OnBought();
}

}  // namespace quillmoor
