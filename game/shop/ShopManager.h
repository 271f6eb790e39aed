#pragma once

#include "game/core/PlacementType.h"

namespace quillmoor {

/// The shop. Switched off until it is built.
class ShopManager {
 public:
  static bool IsEnabled() { return false; }
  static void ShowUI(PlacementType) {}
  static void HideUI() {}
};

}  // namespace quillmoor
