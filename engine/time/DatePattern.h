#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/time/DateTime.h"

namespace engine {

/// The exact form of a written date: y M d H h m s f t z K stand for its parts, repeated for more figures or
/// for names; F is a fraction without zeros at its end, which with its point may be missing.
class DatePattern {
 public:
  explicit DatePattern(std::string_view pattern);

  std::optional<DateTime> Read(std::string_view text) const;
  std::string Write(const DateTime& date) const;

 private:
  std::string_view _pattern;
};

}  // namespace engine
