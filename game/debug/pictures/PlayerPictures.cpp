#include "game/data/PlayerProfile.h"
#include "game/debug/pictures/ScreenshotTool.h"
#include "game/flow/GameFlowManager.h"
#include "game/lives/LivesUIController.h"
#include "game/settings/SettingsManager.h"

namespace quillmoor {

using namespace engine;

namespace {

void OpenLives(ScreenshotTool& tool, int lives) {
  tool.StartPlayer();
  tool.OpenMenu(27);
  PlayerProfile::Instance().livesData().livesAmount = lives;
  LivesUIController::OpenWindow();
  tool.Wait(0.8f);
}

void OpenFewLives(ScreenshotTool& tool) {
  OpenLives(tool, 2);
}
void OpenNoLives(ScreenshotTool& tool) {
  OpenLives(tool, 0);
}
void OpenUnlimitedLives(ScreenshotTool& tool) {
  OpenLives(tool, 3);
  PlayerProfile::Instance().livesController().AddUnlimitedTime(80, true);
  tool.Wait(0.3f);
}

void OpenSettings(ScreenshotTool& tool) {
  tool.OpenMenu(27);
  GameFlowManager::Instance()->currentState = EGameFlowState::MainMenu;
  SettingsManager::Open();
  tool.Wait(0.8f);
}

void OpenSettingsInLevel(ScreenshotTool& tool) {
  tool.StartPlayer();
  tool.OpenLevel(12);
  GameFlowManager::Instance()->currentState = EGameFlowState::NormalProgressionGame;
  SettingsManager::Open();
  tool.Wait(0.8f);
}

const ScreenshotTool::Pictures kPictures({{"lives", OpenFewLives},
                                          {"lives-none", OpenNoLives},
                                          {"lives-unlimited", OpenUnlimitedLives},
                                          {"settings", OpenSettings},
                                          {"settings-level", OpenSettingsInLevel}});

}  // namespace

}  // namespace quillmoor
