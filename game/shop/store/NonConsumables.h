#pragma once

#include "engine/Maths.h"

namespace quillmoor {

struct ShopBundle;

/// Shows a non-consumable after its purchase, because there is no counter to which it could fly.
class NonConsumables {
 public:
  /// Opens the season pass, or animates the removal of ads from the position `from`. Ignores all other goods.
  static void Show(const ShopBundle& bought, engine::Vector3 from);
};

}  // namespace quillmoor
