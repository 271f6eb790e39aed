#include "engine/ui/Backdrop.h"

namespace engine {

COMPONENT(Backdrop, Painter, colour)

void Backdrop::Paint(Brush& brush, Rect area) {
  Quad& quad = brush.Add(Transform().WorldMatrix(), area, Quad::Kind::Blur);
  const Colour faded = colour.WithAlpha(colour.a * brush.opacity);
  quad.colours = {faded, faded, faded, faded};
}

}  // namespace engine
