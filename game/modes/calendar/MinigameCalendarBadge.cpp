#include "game/modes/calendar/MinigameCalendarBadge.h"

#include "game/core/TrustedTime.h"
#include "game/data/PlayerProfile.h"
#include "game/menu/MainMenuController.h"
#include "game/modes/calendar/MinigameCalendarController.h"
#include "game/ui/text/CountdownLabel.h"
#include "game/ui/widgets/WidgetController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MinigameCalendarBadge, WidgetControllerUser)
OPERATIONS(MinigameCalendarBadge, OpenCalendar)

void MinigameCalendarBadge::Start() {
  if (!MinigameCalendarController::IsAvailable()) return Owner().SetActive(false);
  Widget()->Countdown().onTick.Add({*this, &MinigameCalendarBadge::UpdateNotification});
  Widget()->CountDown([] {
    const DateTime now = TrustedTime::datetimeLocal();
    return DateTime(now.Year(), now.Month(), 1).AddMonths(1) - now;
  });
}

void MinigameCalendarBadge::OpenCalendar() {
  MainMenuController::Instance()->QueuePopup("calendar/calendar", 1);
}

void MinigameCalendarBadge::UpdateNotification() {
  const DateTime now = TrustedTime::datetimeLocal();
  Widget()->SetNotification(
      !PlayerProfile::Instance().calendarController->IsDateCompleted(now.Year(), now.Month(), now.Day()));
}

}  // namespace quillmoor
