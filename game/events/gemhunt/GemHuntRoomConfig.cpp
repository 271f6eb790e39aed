#include "game/events/gemhunt/GemHuntRoomConfig.h"

namespace quillmoor {

COMPONENT(GemHuntRoomConfig, Component, gridSize, gems)

}  // namespace quillmoor
