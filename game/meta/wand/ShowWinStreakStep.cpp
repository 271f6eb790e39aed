#include "game/meta/wand/ShowWinStreakStep.h"

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/boosters/MagicWandRemoteConfig.h"
#include "game/menu/MainMenuController.h"
#include "game/meta/wand/IMagicWandUIBar.h"
#include "game/meta/wand/MagicWandController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ShowWinStreakStep, MenuStep)

namespace {

void ShowExplanation() {
  const bool isWithoutTiers = RemoteConfigsLoader::magicWandRemoteConfig.v2Enabled;
  MainMenuController::Instance()->QueuePopup(
      isWithoutTiers ? "wand/MagicWandTutorialv2" : "wand/MagicWandTutorialv3", 10);
}

}  // namespace

Task<bool> ShowWinStreakStep::Run(Ref<PopupQueue>) {
  const bool isNew = MagicWandController::available() && !MagicWandController::hasOnboarded() &&
                     MagicWandController::winsSaved() > 0;
  if (isNew) ShowExplanation();
  const Ref<IMagicWandUIBar> bar = IMagicWandUIBar::Current();
  if (bar && bar->hasPendingAnimation()) co_await bar->AnimateAsync();
  co_return isNew;
}

}  // namespace quillmoor
