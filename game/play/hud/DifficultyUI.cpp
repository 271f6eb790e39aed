#include "game/play/hud/DifficultyUI.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/sound/SoundDevice.h"
#include "game/board/level/LevelLoader.h"
#include "game/modes/arena/AllStarArenaManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(DifficultyUI, Component, _animation, _hardGameObjects, _superHardGameObjects)

Task<> DifficultyUI::Show() {
  co_await CancelledBy(Life());
  const LevelLoader& level = *LevelLoader::Instance();
  const bool isArena = level.IsAllStarLevel && AllStarArenaManager::IsEventRunning();
  const bool isHard = level.ContainsHardStage() || isArena, isSuperHard = level.ContainsSuperHardStage();
  if (!isHard && !isSuperHard) co_return;
  Switch(_hardGameObjects, isHard);
  Switch(_superHardGameObjects, isSuperHard && !isHard);
  Owner().SetActive(true);
  SoundDevice::Current()->Play("sounds/whoosh");
  constexpr float kKnown = 0.6f;
  const float whole = _animation->Length();
  const bool isKnown = announcedStage == level.CurrentStageName();
  announcedStage = level.CurrentStageName();
  const float seconds = isKnown ? kKnown : whole;
  _animation->SetSpeed(whole / seconds);
  _animation->Play();
  co_await Seconds(seconds);
  Owner().SetActive(false);
}

void DifficultyUI::Switch(const Objects& objects, bool isOn) {
  for (const Ref<SceneObject>& object : objects) object->SetActive(isOn);
}

}  // namespace quillmoor
