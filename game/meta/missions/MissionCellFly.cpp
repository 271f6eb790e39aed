#include "game/meta/missions/MissionCellFly.h"

namespace quillmoor {

COMPONENT(MissionCellFly, engine::Component)

}  // namespace quillmoor
