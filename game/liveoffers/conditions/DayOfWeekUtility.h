#pragma once

#include "engine/time/DateTime.h"

namespace zephro {

/// Days as many calendars count them: Monday is 1, and Sunday 7.
class DayOfWeekUtility {
 public:
  static constexpr int ToInt(engine::WeekDay day) {
    return day == engine::WeekDay::Sunday ? 7 : static_cast<int>(day);
  }
  static constexpr engine::WeekDay ToDayOfWeek(int day) { return static_cast<engine::WeekDay>(day % 7); }
};

}  // namespace zephro
