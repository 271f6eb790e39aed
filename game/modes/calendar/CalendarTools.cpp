#include "game/modes/calendar/CalendarTools.h"

namespace quillmoor {

using namespace engine;

std::vector<CalendarDay> CalendarTools::GetMonth(int year, int month) {
  std::vector<CalendarDay> days;
  for (int day = 1; day <= DateTime::DaysInMonth(year, month); ++day)
    days.push_back({DateTime(year, month, day), true});
  return days;
}

std::vector<CalendarDay> CalendarTools::GetCalendarMatrix(int year, int month) {
  const DateTime first(year, month, 1);
  const TimeSpan day = TimeSpan::FromDays(1);
  std::vector<CalendarDay> page;
  for (int before = static_cast<int>(first.DayOfWeek()); before > 0; --before)
    page.push_back({first - TimeSpan::FromDays(before), false});
  for (const CalendarDay& own : GetMonth(year, month)) page.push_back(own);
  while (page.back().date.DayOfWeek() != WeekDay::Saturday) page.push_back({page.back().date + day, false});
  return page;
}

}  // namespace quillmoor
