#include "game/meta/MissionCellFly.h"

namespace quillmoor {

COMPONENT(MissionCellFly, engine::Component)

}  // namespace quillmoor
