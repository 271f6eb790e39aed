#include "engine/text/TextStyle.h"

namespace engine {

Colour TextGradient::At(Vector2 place) const {
  const auto mix = [](const Colour& a, const Colour& b, float fraction) {
    return Colour{glm::mix(a.r, b.r, fraction), glm::mix(a.g, b.g, fraction), glm::mix(a.b, b.b, fraction),
                  glm::mix(a.a, b.a, fraction)};
  };
  const Vector2 inside = glm::clamp(place, 0.0f, 1.0f);
  return mix(mix(bottomLeft, bottomRight, inside.x), mix(topLeft, topRight, inside.x), inside.y);
}

}  // namespace engine
