#pragma once

#include <optional>
#include <string>

#include "game/data/records/SalesData.h"

namespace quillmoor {

/// A piggy bank that fills with each won level. Switched off until it is built.
class PiggyManager {
 public:
  /// The bank shows on the screen of a won level, which fills it.
  static bool IsFilledByLevels() { return false; }
  static int amountPerWin() { return 0; }
  static void AddCoins(int) {}
  static bool IsFull() { return false; }
  /// What a piggy that is bought under this id holds now; none while it is empty.
  static std::optional<Sale> FindSale(const std::string& /*productId*/) { return {}; }
  /// The piggy is paid, and its coins follow at once. Empty it and queue its record, but show nothing yet.
  static void OnBuyValidate(const Sale&) {}
};

}  // namespace quillmoor
