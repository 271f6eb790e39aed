#include "game/ui/motion/UIParticlePivotOffset.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UIParticlePivotOffset, ParticlesView, pivotOffset)

void UIParticlePivotOffset::Paint(Brush& brush, Rect area) {
  std::vector<Quad>& quads = brush.list.quads;
  const size_t first = quads.size();
  ParticlesView::Paint(brush, area);
  for (size_t i = first; i < quads.size(); ++i) {
    const auto [bottomLeft, topLeft, topRight, bottomRight] = quads[i].corners;
    const Vector2 away = (bottomRight - bottomLeft) * pivotOffset.x + (topLeft - bottomLeft) * pivotOffset.y;
    for (Vector2& corner : quads[i].corners) corner -= away;
  }
}

}  // namespace quillmoor
