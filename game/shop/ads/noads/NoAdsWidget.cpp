#include "game/shop/ads/noads/NoAdsWidget.h"

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/shop/MainMenuNoAdsOfferRemoteConfig.h"
#include "game/liveoffers/reports/AnalyticsTracker.h"
#include "game/menu/MainMenuController.h"
#include "game/shop/ShopManager.h"
#include "game/shop/ads/noads/NoAdsOfferManager.h"
#include "game/shop/ads/noads/NoAdsOfferPopup.h"
#include "game/shop/kit/Shop.h"
#include "game/shop/store/LatePayments.h"
#include "game/ui/text/CountdownLabel.h"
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
  Widget()->Countdown().onEnd.Add({*this, [this] { Owner().SetActive(false); }});
  Prepare();
}

void NoAdsWidget::Prepare() {
  Offer::Init();
  const bool isForSale = Offer::SaleNow(IAPPlacementType::Badge).has_value() && Offer::IsEnabled();
  Owner().SetActive(isForSale);
  Widget()->SetTimer(false);
  if (!std::exchange(_isForSale, isForSale) && isForSale)
    zephro::AnalyticsTracker::TrackOfferBadgeShown(OfferId(), kName);
  if (isForSale && Offer::TimeLeft() > TimeSpan() && Offer::IsVariantB())
    Widget()->CountDown(&Offer::TimeLeft);
}

void NoAdsWidget::OnNoAdsWidgetClick() {
  if (!Offer::IsEnabled() || FindFirst<NoAdsOfferPopup>()) return;
  zephro::AnalyticsTracker::TrackOfferBadgeClicked(OfferId(), kName);
  if (Offer::IsVariantB()) {
    Offer::TrackOfferFunnel(Offer::Step::OfferPopUp);
    return NoAdsOfferPopup::Open();
  }
  Offer::VariantAFunnelEvent(Offer::StepA::ShopPurchase);
  const auto sale = Offer::SaleNow(IAPPlacementType::Badge);
  if (!sale) return;
  Shop::Purchase(*sale);
  LatePayments::OnAbandoned(sale->productId);  // the badge cannot show the goods, so the menu does
}

}  // namespace quillmoor
