#include "game/core/time/DateUtils.h"

#include <algorithm>
#include <array>

#include "engine/content/TextParsing.h"

namespace quillmoor {

using engine::WeekDay;

std::optional<engine::DateTime> DateUtils::ReadBinary(std::string_view text) {
  const auto binary = engine::ReadInt<int64_t>(text);
  return binary ? engine::DateTime::FromBinary(*binary) : std::nullopt;
}

std::string DateUtils::GetMonthTranslationId(int month) {
  static constexpr std::array kNames = {"January",   "February", "March",    "April",
                                        "May",       "June",     "July",     "August",
                                        "September", "October",  "November", "December"};
  const bool isMonth = month >= 1 && month <= 12;
  return std::string("Month.") + kNames[isMonth ? month - 1 : 11];
}

WeekDay DateUtils::StringToDayOfWeek(std::string_view value) {
  static constexpr std::array<std::string_view, 7> kNames = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
  const auto found = std::ranges::find(kNames, value);
  return found == kNames.end() ? WeekDay::Monday : static_cast<WeekDay>(found - kNames.begin());
}

std::vector<WeekDay> DateUtils::ConvertToList(const std::vector<std::string>& days) {
  std::vector<WeekDay> list;
  for (const std::string& day : days) list.push_back(StringToDayOfWeek(day));
  return list;
}

}  // namespace quillmoor
