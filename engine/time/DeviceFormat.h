#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/time/DateTime.h"

namespace engine {

/// Numbers, dates and prices as the player's phone writes them: 1,234.5 here is 1.234,5 there.
class DeviceFormat {
 public:
  /// "N0" groups the thousands, "F2" has two decimals, "D2" two figures at least. Other formats are drawn
  /// with 0 (always a figure), # (a figure when needed), a comma and a point, and may hold other characters:
  /// "0.#%", "0k".
  static std::string Number(double value, std::string_view format = "N0");
  /// Reads a number that the same phone wrote.
  static std::optional<double> ReadNumber(std::string_view text);

  /// "Saturday, March 15, 2025 at 2:30 PM" in the United States.
  static std::string DateAndTime(const DateTime& date);

  /// "€" for "EUR"; empty for a code that no country uses.
  static std::string Price(double amount, const std::string& isoCode);
};

}  // namespace engine
