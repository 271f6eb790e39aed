#include "engine/text/TextStyle.h"

namespace engine {

Colour TextGradient::At(Vector2 place) const {
  const auto mix = [](const Colour& a, const Colour& b, float share) {
    return Colour{glm::mix(a.r, b.r, share), glm::mix(a.g, b.g, share), glm::mix(a.b, b.b, share),
                  glm::mix(a.a, b.a, share)};
  };
  const Vector2 inside = glm::clamp(place, 0.0f, 1.0f);
  return mix(mix(bottomLeft, bottomRight, inside.x), mix(topLeft, topRight, inside.x), inside.y);
}

}  // namespace engine
