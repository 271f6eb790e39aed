#include "game/shop/ads/meter/RVMeterBadge.h"

#include "engine/ui/Label.h"
#include "game/core/text/StringUtils.h"
#include "game/shop/ads/meter/RVMeterManager.h"
#include "game/shop/ads/meter/RVMeterPopup.h"
#include "game/ui/widgets/WidgetController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RVMeterBadge, WidgetControllerUser, _progressText)
OPERATIONS(RVMeterBadge, Open)

void RVMeterBadge::Start() {
  UpdateEverySecond().Forget();
}

/// Also while it is hidden: it comes back with the next day.
Task<> RVMeterBadge::UpdateEverySecond() {
  co_await CancelledBy(Life());
  while (true) {
    UpdateVisibility();
    co_await RealSeconds(1);
  }
}

void RVMeterBadge::UpdateVisibility() {
  if (!FindFirst<RVMeterManager>()) return Owner().SetActive(false);  // a menu without a game round it
  const RVMeterManager& meter = *RVMeterManager::Instance();
  const bool isOn = meter.Available() && !meter.RewardsExhausted();
  // Only changes count: the menu may have hidden it because there is no room.
  if (std::exchange(_isOn, isOn) != isOn) Owner().SetActive(isOn);
  if (!isOn) return;
  _progressText->SetText(Format("{}/{}", meter.WatchCount(), meter.TotalPerDay()));
  Widget()->SetTimer(
      true, StringUtils::FormatTimeSpan(meter.TimeRemaining(), StringUtils::TimeFormat::TwoLargestNonZero));
  Widget()->SetNotification(!meter.Viewed());
}

void RVMeterBadge::Open() {
  if (!FindFirst<RVMeterPopup>()) RVMeterManager::Instance()->OpenPopup({});
}

}  // namespace quillmoor
