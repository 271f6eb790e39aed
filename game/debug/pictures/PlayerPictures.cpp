#include "game/data/PlayerProfile.h"
#include "game/debug/pictures/Album.h"
#include "game/flow/GameFlowManager.h"
#include "game/lives/LivesUIController.h"
#include "game/settings/SettingsManager.h"

namespace quillmoor {

using namespace engine;

namespace {

void OpenLives(Album& album, int lives) {
  album.StartPlayer();
  album.OpenMenu(27);
  PlayerProfile::Instance().livesData().livesAmount = lives;
  LivesUIController::OpenWindow();
  album.Wait(0.8f);
}

void OpenFewLives(Album& album) {
  OpenLives(album, 2);
}
void OpenNoLives(Album& album) {
  OpenLives(album, 0);
}
void OpenUnlimitedLives(Album& album) {
  OpenLives(album, 3);
  PlayerProfile::Instance().livesController().AddUnlimitedTime(80, true);
  album.Wait(0.3f);
}

void OpenSettings(Album& album) {
  album.OpenMenu(27);
  GameFlowManager::Instance()->currentState = EGameFlowState::MainMenu;
  SettingsManager::Open();
  album.Wait(0.8f);
}

void OpenSettingsInLevel(Album& album) {
  album.StartPlayer();
  album.OpenLevel(12);
  GameFlowManager::Instance()->currentState = EGameFlowState::NormalProgressionGame;
  SettingsManager::Open();
  album.Wait(0.8f);
}

const Album::Pictures kPictures({{"lives", OpenFewLives},
                                 {"lives-none", OpenNoLives},
                                 {"lives-unlimited", OpenUnlimitedLives},
                                 {"settings", OpenSettings},
                                 {"settings-level", OpenSettingsInLevel}});

}  // namespace

}  // namespace quillmoor
