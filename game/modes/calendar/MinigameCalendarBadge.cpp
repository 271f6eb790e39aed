#include "game/modes/calendar/MinigameCalendarBadge.h"

#include "game/core/TrustedTime.h"
#include "game/core/text/StringUtils.h"
#include "game/data/PlayerProfile.h"
#include "game/menu/MainMenuController.h"
#include "game/modes/calendar/MinigameCalendarController.h"
#include "game/ui/widgets/WidgetController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MinigameCalendarBadge, WidgetControllerUser)
OPERATIONS(MinigameCalendarBadge, OpenCalendar)

void MinigameCalendarBadge::OnEnable() {
  StartRoutine(ShowTimeLeft());
}

void MinigameCalendarBadge::OpenCalendar() {
  MainMenuController::Instance()->QueuePopup("calendar/calendar", 1);
}

Routine MinigameCalendarBadge::ShowTimeLeft() {
  if (!MinigameCalendarController::IsAvailable()) {
    Owner().SetActive(false);
    co_return;
  }
  const auto calendar = PlayerProfile::Instance().calendarController;
  while (true) {
    const DateTime now = TrustedTime::datetimeLocal();
    const DateTime monthEnd = DateTime(now.Year(), now.Month(), 1).AddMonths(1);
    Widget()->SetTimer(
        true, StringUtils::FormatTimeSpan(monthEnd - now, StringUtils::TimeFormat::TwoLargestDenominations));
    Widget()->SetNotification(!calendar->IsDateCompleted(now.Year(), now.Month(), now.Day()));
    co_await Seconds(1);
  }
}

}  // namespace quillmoor
