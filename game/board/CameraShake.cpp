#include "game/board/CameraShake.h"

#include "engine/world/Camera.h"

namespace quillmoor {

using namespace engine;

void CameraShake::TriggerShake(float duration, float magnitude, Vector3 direction, float delay) {
  const Ref<Camera> camera = Camera::Main();
  if (!camera) return;
  camera->Transform().ShakePosition(direction * magnitude, duration).Delay(delay).Play();
}

}  // namespace quillmoor
