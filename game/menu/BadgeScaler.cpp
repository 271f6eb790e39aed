#include "game/menu/BadgeScaler.h"

#include <algorithm>

#include "engine/ui/Box.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BadgeScaler, Component, _columns, _above, _below)

void BadgeScaler::LateUpdate() {
  const float room = Owner().Find<Box>()->Size().y - _above - _below - raised;
  float highest = 1;
  for (const Ref<SceneObject>& column : _columns) highest = std::max(highest, column->Find<Box>()->Size().y);
  const float scale = std::clamp(room / highest, 0.5f, 1.0f);
  for (const Ref<SceneObject>& column : _columns) column->Transform().SetLocalScale(scale);
}

}  // namespace quillmoor
