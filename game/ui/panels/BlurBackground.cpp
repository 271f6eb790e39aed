#include "game/ui/panels/BlurBackground.h"

#include <cmath>

namespace quillmoor {

using namespace engine;

COMPONENT(BlurBackground, Backdrop, _blurQuality)

// Draws several backdrops over each other: each one blurs the result of the previous one, and together they
// darken it as much as a single one.
void BlurBackground::Paint(Brush& brush, Rect area) {
  const int coats = static_cast<int>(_blurQuality);
  const Colour whole = colour;
  colour.a = 1 - std::pow(1 - whole.a, 1.0f / static_cast<float>(coats));
  for (int i = 0; i < coats; ++i) Backdrop::Paint(brush, area);
  colour = whole;
}

}  // namespace quillmoor
