#include "game/events/StageTag.h"

#include "engine/ui/Box.h"
#include "engine/world/Camera.h"
#include "engine/world/StageView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(StageTag, Component, _follows, _from)

void StageTag::LateUpdate() {
  const Ref<StageView> view = Owner().FindAbove<StageView>();
  const Ref<SceneObject> stage = view ? view->Stage() : Ref<SceneObject>();
  if (!stage) return;
  if (!_thing) _thing = stage->FindChild(_follows);
  const Ref<Camera> camera = stage->FindBelow<Camera>();
  if (!_thing || !camera) return;
  const Vector3 share = camera->Lens().WorldToViewport(_thing->Transform().Position() + _from);
  const Vector2 size = view->Owner().Find<Box>()->Size();
  Transform().SetLocalPosition(Vector3((Vector2(share) - 0.5f) * size, 0));
}

}  // namespace quillmoor
