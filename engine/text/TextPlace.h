#pragma once

#include "engine/Maths.h"

namespace engine {

/// Where a set text appears: the pixel of the layout's origin and the pixels that one unit right and up take.
struct TextPlace {
  Vector2 origin{0};
  Vector2 right{1, 0}, up{0, 1};
  float opacity = 1;
  uint16_t clip = 0;

  Vector2 At(Vector2 point) const { return origin + right * point.x + up * point.y; }
};

}  // namespace engine
