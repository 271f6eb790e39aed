#include "game/modes/calendar/CalendarLevels.h"

#include "game/data/PlayerProfile.h"
#include "game/modes/calendar/MinigameCalendarController.h"

namespace quillmoor {

COMPONENT(CalendarLevels, LevelListener)

namespace {

bool IsOfCalendar(const LevelFacts& level) {
  return level.mode == EGameFlowState::BusCalendarMiniGame;
}

MinigameCalendarController& Calendar() {
  return *PlayerProfile::Instance().calendarController;
}

}  // namespace

void CalendarLevels::OnWon(const LevelFacts& level) {
  if (IsOfCalendar(level)) Calendar().OnLevelCompleted(true);
}

void CalendarLevels::OnLost(const LevelFacts& level) {
  if (IsOfCalendar(level)) Calendar().OnLevelCompleted(false);
}

void CalendarLevels::OnGivenUp(const LevelFacts& level) {
  if (IsOfCalendar(level)) Calendar().justPlayedALevel = true;
}

}  // namespace quillmoor
