#include "game/ui/controls/NewestVisible.h"

#include "engine/ui/Painter.h"
#include "game/ui/controls/TemporaryCounter.h"

namespace quillmoor {

using namespace engine;

bool IsSeen(const SceneObject& object) {
  constexpr float kFaded = 0.002f;
  for (Ref<Group> group = object.FindAbove<Group>(); group;) {
    // A `TemporaryCounter` counts as visible: it appears when something flies to it.
    if (group->Alpha() <= kFaded && !group->Owner().Find<TemporaryCounter>()) return false;
    const Ref<SceneObject> above = group->Owner().Parent();
    group = above ? above->FindAbove<Group>() : Ref<Group>();
  }
  return true;
}

}  // namespace quillmoor
