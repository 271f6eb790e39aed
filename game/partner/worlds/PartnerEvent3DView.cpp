#include "game/partner/worlds/PartnerEvent3DView.h"

#include "engine/world/StageView.h"
#include "game/partner/worlds/PartnerWorld.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerEvent3DView, Component, _world, _showDelay, _hideDelay)

void PartnerEvent3DView::Show(bool show, bool ignoreDelay) {
  ShowAfter(show, ignoreDelay ? 0 : show ? _showDelay : _hideDelay).Forget();
}

Task<> PartnerEvent3DView::ShowAfter(bool show, float seconds) {
  co_await CancelledBy(_showing.Restart());
  if (seconds > 0) co_await Seconds(seconds);
  if (_world->Owner().IsActive() == show) co_return;
  _world->Owner().SetActive(show);
  if (const Ref<PartnerWorld> world = World()) AddHouses(*world);
}

Ref<PartnerWorld> PartnerEvent3DView::World() const {
  const Ref<SceneObject> stage = _world->Stage();
  return stage ? stage->FindBelow<PartnerWorld>() : nullptr;
}

}  // namespace quillmoor
