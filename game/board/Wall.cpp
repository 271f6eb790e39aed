#include "game/board/Wall.h"

namespace quillmoor {

COMPONENT(Wall, GridItem, hidden)

}  // namespace quillmoor
