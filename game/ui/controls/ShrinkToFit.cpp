#include "game/ui/controls/ShrinkToFit.h"

#include <algorithm>

#include "engine/ui/Box.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ShrinkToFit, Component)

void ShrinkToFit::LateUpdate() {
  const float room = Owner().Parent()->Find<Box>()->Size().y, own = Owner().Find<Box>()->Size().y;
  if (room > 0 && own > 0) Transform().SetLocalScale(std::min(1.0f, room / own));
}

}  // namespace quillmoor
