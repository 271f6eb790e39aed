#include "game/partner/worlds/PartnerEvent3DMainPopup.h"

#include <algorithm>

#include "game/partner/screens/PartnerEventProgressElement.h"
#include "game/partner/worlds/PartnerWorld.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerEvent3DMainPopup, PartnerEvent3DView)

void PartnerEvent3DMainPopup::SetProgress(std::vector<ProgressElementData> newData,
                                          const std::array<int, 4>& stages) {
  _data = std::move(newData);
  _stages = stages;
  if (const Ref<PartnerWorld> world = World()) AddHouses(*world);
}

void PartnerEvent3DMainPopup::AddHouses(PartnerWorld& world) {
  for (size_t i = 0; i < std::min(_data.size(), _stages.size()); ++i) {
    if (const auto house = world.Build(i, _data[i])) house->SetAnimationState(_stages[i], false);
  }
}

}  // namespace quillmoor
