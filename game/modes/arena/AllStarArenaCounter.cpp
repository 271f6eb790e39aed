#include "game/modes/arena/AllStarArenaCounter.h"

#include "engine/sound/SoundDevice.h"
#include "engine/ui/Label.h"
#include "game/board/level/GameManager.h"
#include "game/modes/arena/AllStarArenaManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(AllStarArenaCounter, Component, _starImage, _checkmarkImage, _vfx, _text)

void AllStarArenaCounter::Setup(int stageIndex) {
  _stageIndex = stageIndex;
  _isCompleted = stageIndex < AllStarArenaManager::lastCompletedStage();
  _text->SetText(_isCompleted ? "" : Format("x{}", AllStarArenaManager::StarsOfStage(stageIndex)));
  _checkmarkImage->SetActive(_isCompleted);
}

void AllStarArenaCounter::OnEnable() {
  GameManager::onStageStarted.Add({*this, [this](int stage) {
                                     if (stage > _stageIndex) MarkComplete();
                                   }});
  if (const Ref<GameManager> game = GameManager::Instance()) {
    game->onGameOver.Add({*this, [this](bool isWon) {
                            if (isWon) MarkComplete();
                          }});
  }
}

void AllStarArenaCounter::MarkComplete() {
  if (std::exchange(_isCompleted, true)) return;
  _text->SetText("");
  SoundDevice::Current()->Play("sounds/star-lands", {.pitch = 1 + 0.12f * static_cast<float>(_stageIndex)});
  _vfx->SetActive(true);
  _checkmarkImage->SetActive(true);
  _starImage->Transform().ScaleTo(1, 0.7f).From(Vector3(0)).Ease(Ease::OutBounce).Play();
  _checkmarkImage->Transform()
      .ScaleTo(1, 0.35f)
      .From(Vector3(0))
      .DelayAtStart(0.4f)
      .Ease(Ease::OutBack)
      .Play();
}

}  // namespace quillmoor
