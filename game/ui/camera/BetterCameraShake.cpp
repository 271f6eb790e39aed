#include "game/ui/camera/BetterCameraShake.h"

#include "engine/Random.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BetterCameraShake, Component)

void BetterCameraShake::TriggerShake(float duration, float magnitude, Vector3 impactDirection,
                                     float delayBeforeShake) {
  if (!Instance || !Instance->IsActiveAndEnabled()) return;
  Instance->StartRoutine(Instance->Shake(duration, impactDirection * magnitude, delayBeforeShake));
}

Routine BetterCameraShake::Shake(float duration, Vector3 reach, float delay) {
  if (delay > 0) co_await Seconds(delay);
  // If another shake is running, the camera is not at its original position.
  if (_running++ == 0) _originalPosition = Transform().LocalPosition();
  const Finally rest([this] {
    if (--_running == 0) Transform().SetLocalPosition(_originalPosition);
  });
  for (float elapsed = 0; elapsed < duration; elapsed += Clock::DeltaTime()) {
    const Vector3 chance(Random::Number(-1, 1), Random::Number(-1, 1), Random::Number(-1, 1));
    Transform().SetLocalPosition(_originalPosition + chance * reach);
    co_await NextFrame();
  }
}

void BetterCameraShake::OnDisable() {
  StopAllRoutines();
}

}  // namespace quillmoor
