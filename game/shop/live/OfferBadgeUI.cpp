#include "game/shop/live/OfferBadgeUI.h"

#include "engine/ui/PictureView.h"
#include "game/core/AssetAddressUtils.h"
#include "game/core/text/StringUtils.h"
#include "game/liveoffers/conditions/TimeConditions.h"
#include "game/liveoffers/offers/Feature.h"
#include "game/liveoffers/reports/AnalyticsTracker.h"
#include "game/ui/widgets/WidgetController.h"

namespace quillmoor {

using namespace engine;
using zephro::AnalyticsTracker;
using zephro::offers::Feature;
using zephro::offers::FeatureStatus;

COMPONENT(OfferBadgeUI, WidgetControllerUser, _icon)
OPERATIONS(OfferBadgeUI, BadgeClicked)

void OfferBadgeUI::Init(Feature& feature) {
  _feature = feature;
  feature.statusChanged.Add({*this, &OfferBadgeUI::OnStatusChanged});
  const std::string& icon = feature.visual.badgeIcon;
  if (AssetAddressUtils::IDExists("pictures/" + icon)) _icon->SetPicture(icon);
  Widget()->SetSaleStatus();
  AnalyticsTracker::TrackOfferBadgeShown(feature.id, feature.name);
  CountDown().Forget();
}

const std::string& OfferBadgeUI::Name() const {
  return _feature->name;
}

void OfferBadgeUI::DrawWidget() {
  CountDown().Forget();
}

/// An offer without an end has no clock.
Task<> OfferBadgeUI::CountDown() {
  co_await CancelledBy(_counting.Restart());
  while (_feature) {
    const auto* time = _feature->GetCondition<zephro::offers::TimeConditions>();
    if (!time) co_return;
    const TimeSpan left = time->GetRemainingTime();
    if (left < TimeSpan::FromSeconds(1)) co_return Owner().SetActive(false);
    Widget()->SetTimer(true,
                       StringUtils::FormatTimeSpan(left, StringUtils::TimeFormat::TwoLargestDenominations));
    co_await RealSeconds(1);
  }
}

void OfferBadgeUI::BadgeClicked() {
  AnalyticsTracker::TrackOfferBadgeClicked(_feature->id, _feature->name);
  _feature->TryTrigger("", true);
}

void OfferBadgeUI::OnStatusChanged(FeatureStatus status, Feature&) {
  if (status == FeatureStatus::PurchasePaid || status == FeatureStatus::SpinLimitedReached)
    Owner().SetActive(false);
}

}  // namespace quillmoor
