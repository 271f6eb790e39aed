#include "game/core/time/DayOfWeekExtensions.h"

#include <array>
#include <utility>

namespace quillmoor {

namespace {

constexpr std::array<std::pair<char, WeekDayFlags>, 7> kLetters = {{{'M', WeekDayFlags::Monday},
                                                                    {'T', WeekDayFlags::Tuesday},
                                                                    {'W', WeekDayFlags::Wednesday},
                                                                    {'R', WeekDayFlags::Thursday},
                                                                    {'F', WeekDayFlags::Friday},
                                                                    {'A', WeekDayFlags::Saturday},
                                                                    {'U', WeekDayFlags::Sunday}}};

}  // namespace

WeekDayFlags DayOfWeekExtensions::FromString(std::string_view str) {
  WeekDayFlags days = WeekDayFlags::None;
  for (const auto& [letter, day] : kLetters) {
    if (str.find(letter) != std::string_view::npos) days = days | day;
  }
  return days;
}

std::string DayOfWeekExtensions::ToString(WeekDayFlags day) {
  std::string letters;
  for (const auto& [letter, flag] : kLetters) {
    if ((day & flag) == flag) letters += letter;
  }
  return letters;
}

}  // namespace quillmoor
