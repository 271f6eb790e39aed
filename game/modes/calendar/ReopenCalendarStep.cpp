#include "game/modes/calendar/ReopenCalendarStep.h"

#include "game/data/PlayerProfile.h"
#include "game/menu/MainMenuController.h"
#include "game/modes/calendar/MinigameCalendarController.h"

namespace quillmoor {

COMPONENT(ReopenCalendarStep, MenuPopup)

bool ReopenCalendarStep::IsDue() {
  return MinigameCalendarController::IsAvailable() &&
         PlayerProfile::Instance().calendarController->justPlayedALevel;
}

void ReopenCalendarStep::Show(const PopupParameters& parameters) {
  PlayerProfile::Instance().calendarController->justPlayedALevel = false;
  MainMenuController::Instance()->popupShown = true;
  MenuPopup::Show(parameters);
}

}  // namespace quillmoor
