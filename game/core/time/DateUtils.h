#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/time/DateTime.h"

namespace quillmoor {

using EDateTruncate = engine::DateUnit;

/// Names of months and weekdays, as texts and configurations write them.
class DateUtils {
 public:
  /// The text key of a month from 1 to 12; any other number gives December's.
  static std::string GetMonthTranslationId(int month);
  static engine::DateTime TrimDate(const engine::DateTime& dt, EDateTruncate truncateTo) {
    return dt.CutTo(truncateTo);
  }
  /// Reads "Sun" to "Sat"; anything else is a Monday.
  static engine::WeekDay StringToDayOfWeek(std::string_view value);
  static std::vector<engine::WeekDay> ConvertToList(const std::vector<std::string>& days);
};

}  // namespace quillmoor
