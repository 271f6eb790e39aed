#include "game/meta/wand/MagicWandInfoPanel.h"

#include "engine/ui/Label.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/boosters/MagicWandRemoteConfig.h"
#include "game/meta/wand/MagicWandController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MagicWandInfoPanel, InfoScreen, _firstText, _unlockArea)

void MagicWandInfoPanel::Show(bool isInstant) {
  const bool hasTiers = RemoteConfigsLoader::magicWandRemoteConfig.v3Enabled;
  _firstText->SetKey("MagicWand.TutorialNEW1", hasTiers ? MagicWandController::GetFirstRewardIndex()
                                                        : MagicWandController::magicWandTotalLimit());
  if (_unlockArea) _unlockArea->SetActive(hasTiers && !MagicWandController::hasOnboarded());
  InfoScreen::Show(isInstant);
}

void MagicWandInfoPanel::Hide() {
  if (!MagicWandController::hasOnboarded()) MagicWandController::SetOnboarded();
  InfoScreen::Hide();
}

}  // namespace quillmoor
