#include "engine/ui/OutlineColour.h"

namespace engine {

COMPONENT(OutlineColour, Painter)

void OutlineColour::Paint(Brush& brush, Rect) {
  if (colour) brush.lookEdge = *colour;
}

}  // namespace engine
