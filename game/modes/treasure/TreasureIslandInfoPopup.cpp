#include "game/modes/treasure/TreasureIslandInfoPopup.h"

#include "game/data/PlayerProfile.h"
#include "game/ui/controls/PlayerPicture.h"

namespace quillmoor {

COMPONENT(TreasureIslandInfoPopup, InfoScreen, _player)

void TreasureIslandInfoPopup::Show(bool isInstant) {
  const AppearanceData& looks = PlayerProfile::Instance().appearanceData();
  _player->Show(looks.selectedSkin, looks.selectedAccessory);
  InfoScreen::Show(isInstant);
}

}  // namespace quillmoor
