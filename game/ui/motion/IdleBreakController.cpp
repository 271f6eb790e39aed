#include "game/ui/motion/IdleBreakController.h"

#include "engine/Random.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/content/Catalogue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(IdleBreakController, Component, _randomBreakAllowed, idleAnimationName, idleBreakAnimationName,
          minTime, maxTime, _skeletonGraphic)
OPERATIONS(IdleBreakController, PlayBreakAnimation)

void IdleBreakController::OnEnable() {
  if (!_skeletonGraphic) _skeletonGraphic = Owner().Find<ClipPlayer>();
  SafeSetAnimation(idleAnimationName);
  if (_randomBreakAllowed) StartRoutine(IdleBreakRoutine());
}

bool IdleBreakController::HasAnimation(const std::string& animationName) const {
  return _skeletonGraphic && Catalogue::Has(animationName);
}

void IdleBreakController::SafeSetAnimation(const std::string& animationName) {
  if (!HasAnimation(animationName)) return;
  _playing = animationName;
  _skeletonGraphic->Play(animationName);
}

bool IdleBreakController::IsIdleBreakPlaying() const {
  return _playing == idleBreakAnimationName && _skeletonGraphic && _skeletonGraphic->IsPlaying();
}

void IdleBreakController::PlayBreakAnimation() {
  if (_randomBreakAllowed) {
    _delayTime = 0;
  } else if (Owner().IsActiveInHierarchy()) {
    StopRoutine("break");
    StartRoutine(PlayBreakAnimationRoutine(), "break");
  }
}

Routine IdleBreakController::IdleBreakRoutine() {
  while (_randomBreakAllowed) {
    _delayTime = Random::Number(minTime, maxTime);
    do {
      co_await NextFrame();
      _delayTime -= Clock::DeltaTime();
    } while (_delayTime > 0);
    co_await PlayBreakAnimationRoutine();
  }
}

Routine IdleBreakController::PlayBreakAnimationRoutine() {
  if (!IsIdleBreakPlaying()) SafeSetAnimation(idleBreakAnimationName);
  while (IsIdleBreakPlaying()) co_await NextFrame();
  SafeSetAnimation(idleAnimationName);
}

}  // namespace quillmoor
