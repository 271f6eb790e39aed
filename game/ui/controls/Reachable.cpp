#include "game/ui/controls/Reachable.h"

#include "engine/ui/Box.h"
#include "engine/ui/Input.h"

namespace quillmoor {

using namespace engine;

bool IsReachable(const SceneObject& button) {
  const Ref<Box> box = button.Find<Box>();
  if (!box || !button.IsActiveInHierarchy()) return false;
  const auto corners = box->Corners();
  const Ref<TouchTarget> target = Input::TargetAt((corners[0] + corners[2]) * 0.5f);
  return target && &target->Owner() == &button;
}

}  // namespace quillmoor
