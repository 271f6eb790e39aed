#include "game/meta/wand/MagicWandUpdatePopup.h"

#include "engine/ui/Label.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/boosters/MagicWandRemoteConfig.h"
#include "game/menu/MainMenuController.h"
#include "game/meta/wand/MagicWandController.h"
#include "game/meta/wand/ShowWinStreakStep.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MagicWandUpdatePopup, Popup, _descriptionText)

bool MagicWandUpdatePopup::NeedsConversion() {
  const MagicWandRemoteConfig& config = RemoteConfigsLoader::magicWandRemoteConfig;
  return config.enabled && config.v3Enabled && MagicWandController::hasOnboarded() &&
         !PlayerProfile::Instance().tutorialData().magicWandv3Updated;
}

void MagicWandUpdatePopup::Show(bool isInstant) {
  _descriptionText->SetKey("MagicWand.TutorialExisting3", MagicWandController::GetFirstRewardIndex());
  Popup::Show(isInstant);
}

void MagicWandUpdatePopup::Hide() {
  if (NeedsConversion()) {
    PlayerProfile& profile = PlayerProfile::Instance();
    profile.tutorialData().magicWandv3Updated = true;
    profile.Write(profile.tutorialData()).Forget();
    MagicWandController::SetAsMax();
    MainMenuController::Instance()->Repeat(FindFirst<ShowWinStreakStep>());
  }
  Popup::Hide();
}

}  // namespace quillmoor
