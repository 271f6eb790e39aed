#pragma once

#include <string>

#include "game/core/PlacementType.h"

namespace quillmoor {

/// The shop. Switched off until it is built.
class ShopManager {
 public:
  static bool IsEnabled() { return false; }
  /// The store has it, and the screen that offers it has a button that buys it.
  static bool CanSell(const std::string& /*productId*/) { return false; }
  static void ShowUI(PlacementType) {}
  static void HideUI() {}
};

}  // namespace quillmoor
