#include "game/events/bombrace/LOBombRaceBadge.h"

namespace quillmoor {

COMPONENT(LOBombRaceBadge, LiveOpBadge, _bombRaceIconWinning, _bombRaceIconLosing)

}  // namespace quillmoor
