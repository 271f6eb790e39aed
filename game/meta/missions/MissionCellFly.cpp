#include "game/meta/missions/MissionCellFly.h"

#include "game/meta/missions/ActiveObjective.h"
#include "game/ui/collect/CollectUI.h"

namespace quillmoor {

COMPONENT(MissionCellFly, engine::Component)

void MissionCellFly::Setup(const ActiveObjective& objective) {
  Owner().GetOrAdd<CollectUI>().SetCollectImage(objective.Objective().icon);
}

}  // namespace quillmoor
