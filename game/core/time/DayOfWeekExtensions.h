#pragma once

#include <string>
#include <string_view>

#include "engine/time/DateTime.h"

namespace quillmoor {

/// Several days of the week.
enum class WeekDayFlags : int {
  None = 0,
  Sunday = 1,
  Monday = 2,
  Tuesday = 4,
  Wednesday = 8,
  Thursday = 16,
  Friday = 32,
  Saturday = 64
};
constexpr WeekDayFlags operator|(WeekDayFlags a, WeekDayFlags b) {
  return static_cast<WeekDayFlags>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr WeekDayFlags operator&(WeekDayFlags a, WeekDayFlags b) {
  return static_cast<WeekDayFlags>(static_cast<int>(a) & static_cast<int>(b));
}

/// Days of the week as configurations write them: a letter each, from "M" to "R" for Thursday, "F", "A" for
/// Saturday and "U" for Sunday.
class DayOfWeekExtensions {
 public:
  static constexpr WeekDayFlags ToWeekDayFlags(engine::WeekDay day) {
    return static_cast<WeekDayFlags>(1 << static_cast<int>(day));
  }
  /// Other letters count for nothing.
  static WeekDayFlags FromString(std::string_view str);
  static std::string ToString(WeekDayFlags day);
};

}  // namespace quillmoor
