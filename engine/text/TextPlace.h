#pragma once

#include "engine/Maths.h"

namespace engine {

/// Where a text layout appears on the screen: `origin` is the pixel of its bottom left corner; `right` and
/// `up` are the pixels that correspond to one canvas unit in each direction.
struct TextPlace {
  Vector2 origin{0};
  Vector2 right{1, 0}, up{0, 1};
  float opacity = 1;
  uint16_t clip = 0;

  Vector2 At(Vector2 point) const { return origin + right * point.x + up * point.y; }
};

}  // namespace engine
