#include "game/play/LevelResult.h"

#include "engine/content/Template.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/levels/LevelLoader.h"
#include "game/play/GameManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LevelResult, Component)
OPERATIONS(LevelResult, Next, Retry)

void LevelResult::Show(bool won) {
  // The game may end while the window still opens.
  if (won) Reward();
  const char* lost = GameManager::Instance()->lostFromBomb() ? "play/lost-to-bomb" : "play/lost";
  Template::Load(won ? "play/won" : lost)->Show();
}

void LevelResult::Reward() {
  constexpr int kFormerCoins = 5;
  const auto& rewards = RemoteConfigsLoader::EndOfLevelRewardsRemoteConfig;
  PlayerProfile& profile = PlayerProfile::Instance();
  if (profile.dataInitialized) {
    profile.AddCoins(rewards.newCoinsEnabled ? rewards.winLevelCoinsAmount : kFormerCoins);
  }
  LevelLoader::Instance()->IncrementLevel();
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
