#include "game/modes/treasure/TreasureIslandTileUI.h"

#include "game/modes/treasure/TreasureIslandPlatformUI.h"

namespace quillmoor {

COMPONENT(TreasureIslandTileUI, Component, _platforms, _length)

}  // namespace quillmoor
