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
using zephro::offers::TimeConditions;

COMPONENT(OfferBadgeUI, WidgetControllerUser, _icon)
OPERATIONS(OfferBadgeUI, BadgeClicked)

void OfferBadgeUI::Init(Feature& feature) {
  _feature = feature;
  feature.statusChanged.Add({*this, &OfferBadgeUI::OnStatusChanged});
  const std::string& icon = feature.visual.badgeIcon;
  if (AssetAddressUtils::IDExists("pictures/" + icon)) _icon->SetPicture(icon);
  Widget()->SetSaleStatus();
  AnalyticsTracker::TrackOfferBadgeShown(feature.id, feature.name);
  KeepTime().Forget();
}

bool OfferBadgeUI::CanShow() const {
  const auto* time = _feature->GetCondition<TimeConditions>();
  return !time || time->GetRemainingTime() >= TimeSpan::FromSeconds(1);
}

std::string OfferBadgeUI::TimeLeft() const {
  const auto* time = _feature->GetCondition<TimeConditions>();
  return time ? StringUtils::FormatTimeSpan(time->GetRemainingTime(),
                                            StringUtils::TimeFormat::TwoLargestDenominations)
              : "";
}

/// It may come back within a visit. What the menu has no room for stays away.
Task<> OfferBadgeUI::KeepTime() {
  co_await CancelledBy(_counting.Restart());
  for (bool isShown = true; _feature;) {
    if (CanShow() != isShown) Owner().SetActive(isShown = !isShown);
    if (const std::string left = TimeLeft(); isShown && !left.empty()) Widget()->SetTimer(true, left);
    co_await RealSeconds(1);
  }
}

void OfferBadgeUI::BadgeClicked() {
  AnalyticsTracker::TrackOfferBadgeClicked(_feature->id, _feature->name);
  _feature->TryTrigger("", true);
}

void OfferBadgeUI::OnStatusChanged(FeatureStatus status, Feature&) {
  if (status != FeatureStatus::PurchasePaid && status != FeatureStatus::SpinLimitedReached) return;
  _counting.Cancel();
  Owner().SetActive(false);
}

}  // namespace quillmoor
