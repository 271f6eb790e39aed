#include "game/modes/treasure/TreasureIslandEscapeTileUI.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/sound/SoundDevice.h"
#include "game/modes/treasure/TreasureIslandPlatformUI.h"

namespace quillmoor {

COMPONENT(TreasureIslandEscapeTileUI, TreasureIslandTileUI, _shipAvatarPlaceholder, _ship, _shipAnimation)

void TreasureIslandEscapeTileUI::SetupEscapePoint(bool isShipGone) {
  _ship->SetActive(!isShipGone);
}

void TreasureIslandEscapeTileUI::SailAway() {
  engine::SoundDevice::Current()->Play("sounds/ship-bell");
  _shipAnimation->Play("clips/TreasureIslandEscapeSailAway");
}

}  // namespace quillmoor
