#pragma once

#include "engine/Maths.h"

namespace quillmoor {

struct ShopBundle;

/// Shows non-consumable purchases after they were bought, because there is no counter to which they could
/// fly.
class NonConsumables {
 public:
  /// Opens the season pass, or animates the removal of ads from the position `from`. Ignores all other goods.
  static void Show(const ShopBundle& bought, engine::Vector3 from);
};

}  // namespace quillmoor
