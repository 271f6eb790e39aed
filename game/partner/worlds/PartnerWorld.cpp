#include "game/partner/worlds/PartnerWorld.h"

#include "engine/content/Template.h"
#include "game/partner/screens/PartnerEventProgressElement.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerWorld, Component, _places)

Ref<PartnerEventProgressElement> PartnerWorld::Build(size_t place, const ProgressElementData& data) {
  SceneObject& ground = *_places.at(place);
  const Ref<PartnerEventProgressElement> former = ground.FindBelow<PartnerEventProgressElement>();
  if (former && former->elementId == data.dataId()) return former;
  if (former) Destroy(former->Owner());
  const Ref<PartnerEventProgressElement> house =
      Template::Load(data.elementTemplate)->Show(ground).Find<PartnerEventProgressElement>();
  if (house) house->Initialise(data.dataId());
  return house;
}

}  // namespace quillmoor
