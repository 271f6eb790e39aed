#include "game/partner/worlds/PartnerEvent3DSlotPopup.h"

#include "game/partner/screens/PartnerEventProgressElement.h"
#include "game/partner/worlds/PartnerWorld.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerEvent3DSlotPopup, PartnerEvent3DView)

void PartnerEvent3DSlotPopup::SetElement(ProgressElementData newData, int stage) {
  _data = std::move(newData);
  _stage = stage;
  if (const Ref<PartnerWorld> world = World()) AddHouses(*world);
}

void PartnerEvent3DSlotPopup::UpdateProgress(int stage, bool showTransition) {
  _stage = stage;
  const Ref<PartnerWorld> world = World();
  if (!world || _data.elementTemplate.empty()) return;
  if (const auto house = world->Build(0, _data)) house->SetAnimationState(stage, showTransition);
}

void PartnerEvent3DSlotPopup::AddHouses(PartnerWorld& world) {
  if (_data.elementTemplate.empty()) return;
  if (const auto house = world.Build(0, _data)) house->SetAnimationState(_stage, false);
}

}  // namespace quillmoor
