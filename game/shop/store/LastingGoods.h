#pragma once

#include "engine/Maths.h"

namespace quillmoor {

struct ShopBundle;

/// What is bought once and for all has no counter to which it could fly. So it shows itself.
class LastingGoods {
 public:
  /// The season pass opens; a game without ads comes out of this place. Nothing for all other goods.
  static void Show(const ShopBundle& bought, engine::Vector3 from);
};

}  // namespace quillmoor
