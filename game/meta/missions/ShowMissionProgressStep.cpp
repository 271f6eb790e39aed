#include "game/meta/missions/ShowMissionProgressStep.h"

#include "game/meta/missions/MissionTooltips.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ShowMissionProgressStep, MenuStep)

Task<bool> ShowMissionProgressStep::Run(Ref<PopupQueue>) {
  const Ref<MissionTooltips> tooltips = FindFirst<MissionTooltips>();
  if (tooltips) tooltips->ShowWhenMenuIsFree().Forget();
  co_return false;
}

}  // namespace quillmoor
