#include "game/menu/MainMenuController.h"

#include "engine/content/Template.h"
#include "game/core/haptics/Haptics.h"
#include "game/core/localization/Localization.h"
#include "game/core/notifications/NotificationsManager.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/flow/AnalyticsUtils.h"
#include "game/flow/GameFlowManager.h"
#include "game/menu/BottomBarTab.h"
#include "game/menu/ButtonPlay.h"
#include "game/shop/BannerController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MainMenuController, Component, _buttonPlay)
OPERATIONS(MainMenuController, OpenSettings, OpenLives, OpenShop)

Ref<ButtonPlay> MainMenuController::PlayButton() {
  const Ref<MainMenuController> menu = Instance();
  return menu ? menu->_buttonPlay : Ref<ButtonPlay>();
}

void MainMenuController::OnMainMenuEnter() {}

void MainMenuController::CheckNotifications() {
  NotificationsManager::DismissAllNotifications();
  const bool isWaiting = PlayerProfile::Instance().livesData().livesAmount == 0;
  if (!isWaiting || NotificationsManager::GetUserNotificationPermissions()) return;
  NotificationsManager::PromptPermissionRequest(Localization::GetTranslation("Notifications.Lives.Context"))
      .Forget();
}

void MainMenuController::Play() {
  const PlayerProfile& profile = PlayerProfile::Instance();
  if (PlayerProfile::Instance().livesData().livesAmount <= 0 &&
      !profile.livesController().UnlimitedLivesActive()) {
    Haptics::HapticLight();
    return OpenLives();
  }
  PrepareForPlayMode();
  GameFlowManager::Instance()->LoadProgressionGameScene();
}

void MainMenuController::PlayBusMiniGame() {
  PrepareForPlayMode();
  GameFlowManager::Instance()->LoadBusMinigame();
}

void MainMenuController::PlayAllStarArenaGame() {
  PrepareForPlayMode();
  GameFlowManager::Instance()->LoadAllStarArenaGame();
}

void MainMenuController::PrepareForPlayMode() {
  constexpr float kBannerDelay = 5;
  BannerController::Show(kBannerDelay);
  Haptics::HapticLight();
  AnalyticsUtils::TrackPerformanceLocation(AnalyticsUtils::EPerformanceLocation::LOADING);
}

void MainMenuController::OpenSettings() {
  if (!_settings) _settings = Template::Load("settings/settings")->Show();
}

void MainMenuController::OpenLives() {}

void MainMenuController::OpenShop() {}

}  // namespace quillmoor
