#pragma once

#include <string>

namespace zephro {

/// "€" for "EUR". A currency without a sign of its own keeps its code.
class CurrencyHelper {
 public:
  static std::string GetCurrencyCharacter(const std::string& isoCurrencyCode);
};

}  // namespace zephro
