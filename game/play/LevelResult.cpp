#include "game/play/LevelResult.h"

#include "engine/content/Template.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/flow/GameFlowManager.h"
#include "game/levels/LevelLoader.h"
#include "game/play/GameManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LevelResult, Component)
OPERATIONS(LevelResult, Next, Retry, GoHome)

void LevelResult::Show(bool won) {
  const char* lost = GameManager::Instance()->lostFromBomb() ? "play/lost-to-bomb" : "play/lost";
  Template::Load(won ? "play/won" : lost)->Show();
}

bool LevelResult::LeadsToMenu() {
  const SceneFlowRemoteConfig& flow = RemoteConfigsLoader::SceneFlowRemoteConfig;
  return flow.menuAfterWin && LevelLoader::Instance()->LevelNumber() >= flow.menuAfterWinMinimumLevel;
}

void LevelResult::Next() {
  if (LeadsToMenu()) return GoHome();
  if (!std::exchange(_isUsed, true)) GameFlowManager::Instance()->LoadProgressionGameScene();
}

void LevelResult::GoHome() {
  if (!std::exchange(_isUsed, true)) GameFlowManager::Instance()->LoadMainMenu(true);
}

void LevelResult::Retry() {
  if (std::exchange(_isUsed, true)) return;
  GameManager::Instance()->GameOverRewind();
  Destroy(Ref<SceneObject>(Owner()));
}

}  // namespace quillmoor
