#include "game/ui/controls/LastSeen.h"

#include "engine/ui/Painter.h"

namespace quillmoor {

using namespace engine;

bool IsSeen(const SceneObject& object) {
  constexpr float kFaded = 0.002f;
  for (Ref<Group> group = object.FindAbove<Group>(); group;) {
    if (group->Alpha() <= kFaded) return false;
    const Ref<SceneObject> above = group->Owner().Parent();
    group = above ? above->FindAbove<Group>() : Ref<Group>();
  }
  return true;
}

}  // namespace quillmoor
