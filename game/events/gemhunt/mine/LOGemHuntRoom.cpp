#include "game/events/gemhunt/mine/LOGemHuntRoom.h"

#include "game/events/gemhunt/mine/LOGemGridManager.h"
#include "game/events/gemhunt/mine/LOGemHuntChest.h"
#include "game/events/gemhunt/mine/LOGemHuntDoor.h"

namespace quillmoor {

COMPONENT(LOGemHuntRoom, Component, camPos_initial, camPos_enterDoor_initial, camPos_chest,
          camPos_gridFocused, grid, door, chest, vignetteColor)

}  // namespace quillmoor
