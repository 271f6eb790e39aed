#include "game/shop/ads/noads/NoAdsWidget.h"

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/liveoffers/reports/AnalyticsTracker.h"
#include "game/menu/MainMenuController.h"
#include "game/shop/ShopManager.h"
#include "game/shop/ads/noads/NoAdsOfferManager.h"
#include "game/shop/ads/noads/NoAdsOfferPopup.h"
#include "game/shop/kit/Shop.h"
#include "game/ui/widgets/WidgetController.h"

namespace quillmoor {

using namespace engine;
using Offer = NoAdsOfferManager;

COMPONENT(NoAdsWidget, WidgetControllerUser)
OPERATIONS(NoAdsWidget, OnNoAdsWidgetClick)

namespace {

constexpr const char* kName = "NoAdsOffer";

const std::string& OfferId() {
  return RemoteConfigsLoader::mainMenuNoAdsOfferRemoteConfig.offerId;
}

}  // namespace

void NoAdsWidget::Start() {
  Offer::onPurchaseComplete.Add({*this, &NoAdsWidget::Prepare});
  ShopManager::onPricesChanged.Add({*this, &NoAdsWidget::Prepare});
  if (const Ref<MainMenuController> menu = MainMenuController::Instance())
    menu->MainMenuUpdated.Add({*this, &NoAdsWidget::Prepare});
  Prepare();
}

void NoAdsWidget::Prepare() {
  Offer::Init();
  const bool isForSale = Offer::SaleNow(IAPPlacementType::Badge).has_value() && Offer::IsEnabled();
  Owner().SetActive(isForSale);
  _timerRoutine.Cancel();
  if (!std::exchange(_isForSale, isForSale) && isForSale)
    zephro::AnalyticsTracker::TrackOfferBadgeShown(OfferId(), kName);
  if (isForSale && Offer::GetRemainingSeconds() > 0 && Offer::IsVariantB()) CountDown().Forget();
}

Task<> NoAdsWidget::CountDown() {
  co_await CancelledBy(_timerRoutine.Restart());
  while (Offer::GetRemainingSeconds() > 0) {
    Widget()->SetTimer(true, Offer::GetTimeLeftString());
    co_await RealSeconds(1);
  }
  Owner().SetActive(false);
}

void NoAdsWidget::OnNoAdsWidgetClick() {
  if (!Offer::IsEnabled() || FindFirst<NoAdsOfferPopup>()) return;
  zephro::AnalyticsTracker::TrackOfferBadgeClicked(OfferId(), kName);
  if (Offer::IsVariantB()) {
    Offer::TrackOfferFunnel(Offer::Step::OfferPopUp);
    return NoAdsOfferPopup::Open();
  }
  Offer::VariantAFunnelEvent(Offer::StepA::ShopPurchase);
  if (const auto sale = Offer::SaleNow(IAPPlacementType::Badge)) Shop::Purchase(*sale);
}

}  // namespace quillmoor
