#include "game/ui/controls/RenderTextureRaycaster.h"

#include "engine/physics/Physics.h"
#include "engine/world/StageView.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RenderTextureRaycaster, TouchTarget)

void RenderTextureRaycaster::OnTouchClick(Touch& touch) {
  const Ref<StageView> view = Owner().FindBelow<StageView>();
  const auto ray = view ? view->RayAt(touch.place) : std::nullopt;
  const auto hit = ray ? Physics::RayCast(*ray) : std::nullopt;
  if (hit && hit->collider) OnClicked(hit->collider->Owner());
}

}  // namespace quillmoor
