#include "game/meta/missions/NewObjectives.h"

#include "game/meta/missions/MissionTooltips.h"

namespace quillmoor {

using namespace engine;

COMPONENT(NewObjectives, MenuStep)

Task<bool> NewObjectives::Run(Ref<PopupQueue>) {
  const Ref<MissionTooltips> tooltips = FindFirst<MissionTooltips>();
  co_return tooltips&& co_await tooltips->ShowUpdated();
}

}  // namespace quillmoor
