#include "game/play/LevelResult.h"

#include "engine/content/Template.h"
#include "game/play/GameManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LevelResult, Component)
OPERATIONS(LevelResult, Next, Retry)

void LevelResult::Show(bool won) {
  const char* lost = GameManager::Instance()->lostFromBomb() ? "play/lost-to-bomb" : "play/lost";
  Template::Load(won ? "play/won" : lost)->Show();
}

void LevelResult::Next() {
  if (!std::exchange(_isUsed, true)) Scenes::Load("GameScene");
}

void LevelResult::Retry() {
  if (std::exchange(_isUsed, true)) return;
  GameManager::Instance()->GameOverRewind();
  Destroy(Ref<SceneObject>(Owner()));
}

}  // namespace quillmoor
