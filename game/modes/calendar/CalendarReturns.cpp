#include "game/modes/calendar/CalendarReturns.h"

#include "game/data/PlayerProfile.h"
#include "game/menu/MainMenuController.h"
#include "game/modes/calendar/MinigameCalendarController.h"

namespace quillmoor {

COMPONENT(CalendarReturns, MenuPopup)

bool CalendarReturns::IsDue() {
  return MinigameCalendarController::IsAvailable() &&
         PlayerProfile::Instance().calendarController->justPlayedALevel;
}

void CalendarReturns::Show(const PopupParameters& parameters) {
  PlayerProfile::Instance().calendarController->justPlayedALevel = false;
  MainMenuController::Instance()->popupShown = true;
  MenuPopup::Show(parameters);
}

}  // namespace quillmoor
