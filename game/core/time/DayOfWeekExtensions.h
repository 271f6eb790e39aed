#pragma once

#include <string>
#include <string_view>

#include "engine/time/DateTime.h"

namespace quillmoor {

/// A set of days of the week.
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

/// Reads and writes days of the week as configurations contain them, with one letter for each: M, T, W, R for
/// Thursday, F, A for Saturday and U for Sunday.
class DayOfWeekExtensions {
 public:
  static constexpr WeekDayFlags ToWeekDayFlags(engine::WeekDay day) {
    return static_cast<WeekDayFlags>(1 << static_cast<int>(day));
  }
  /// Ignores any other letters.
  static WeekDayFlags FromString(std::string_view str);
  static std::string ToString(WeekDayFlags day);
};

}  // namespace quillmoor
