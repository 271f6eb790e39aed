#include "game/ui/motion/world/RotationConstant.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RotationConstant, Component, _spinner)

void RotationConstant::Update() {
  if (!_spinner || !_spinner->IsActive()) return;
  const float angle = glm::radians(_rotationAmount * Clock::DeltaTime());
  SceneTransform& spinner = _spinner->Transform();
  spinner.SetLocalRotation(spinner.LocalRotation() * glm::angleAxis(angle, Vector3(0, 0, 1)));
}

}  // namespace quillmoor
