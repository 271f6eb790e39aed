#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/time/DateTime.h"

namespace engine {

/// Date format such as "yyyy-MM-dd HH:mm". The letters y M d H h m s f t z K stand for the parts of a date;
/// repeat them for more digits or for names. F is a fraction of a second without trailing zeros; if it is 0,
/// it is left out together with the point before it.
class DatePattern {
 public:
  explicit DatePattern(std::string_view pattern);

  std::optional<DateTime> Read(std::string_view text) const;
  std::string Write(const DateTime& date) const;

 private:
  std::string_view _pattern;
};

}  // namespace engine
