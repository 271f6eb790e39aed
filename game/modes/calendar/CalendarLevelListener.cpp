#include "game/modes/calendar/CalendarLevelListener.h"

#include "game/data/PlayerProfile.h"
#include "game/modes/calendar/MinigameCalendarController.h"

namespace quillmoor {

COMPONENT(CalendarLevelListener, LevelListener)

namespace {

bool IsOfCalendar(const LevelFacts& level) {
  return level.mode == EGameFlowState::BusCalendarMiniGame;
}

MinigameCalendarController& Calendar() {
  return *PlayerProfile::Instance().calendarController;
}

}  // namespace

void CalendarLevelListener::OnWon(const LevelFacts& level) {
  if (IsOfCalendar(level)) Calendar().OnLevelCompleted(true);
}

void CalendarLevelListener::OnLost(const LevelFacts& level) {
  if (IsOfCalendar(level)) Calendar().OnLevelCompleted(false);
}

void CalendarLevelListener::OnGivenUp(const LevelFacts& level) {
  if (IsOfCalendar(level)) Calendar().justPlayedALevel = true;
}

}  // namespace quillmoor
