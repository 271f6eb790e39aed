#include "game/board/skins/TurnTowardTransformMovement.h"

#include <cmath>

#include "game/board/skins/HumanoidAnimationControl.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TurnTowardTransformMovement, Component, humanoidAnimationControl, fallOffAngle, defaultDirection)

void TurnTowardTransformMovement::Start() {
  if (humanoidAnimationControl) return;
  Log::Warning("No controller script has been assigned to this 'TurnTowardControllerVelocity' component!");
  SetEnabled(false);
}

float TurnTowardTransformMovement::GetAngle(Vector3 from, Vector3 to, Vector3 axis) {
  const float lengths = glm::length(from) * glm::length(to);
  if (lengths < 1e-15f) return 0;
  const float angle = glm::degrees(std::acos(std::clamp(glm::dot(from, to) / lengths, -1.0f, 1.0f)));
  return glm::dot(axis, glm::cross(from, to)) < 0 ? -angle : angle;
}

void TurnTowardTransformMovement::LateUpdate() {
  if (!humanoidAnimationControl) return;
  const Ref<SceneObject> parent = Owner().Parent();
  const Vector3 up = parent ? parent->Transform().Up() : Vector3(0, 1, 0);
  const Vector3 velocity = humanoidAnimationControl->averageVel;
  Vector3 way = velocity - up * glm::dot(velocity, up);
  if (glm::length(way) < 0.01f) way = defaultDirection;

  const float angle = GetAngle(Transform().Forward(), way, up);
  const float pace = fallOffAngle == 0 ? 0 : std::min(std::abs(angle) / fallOffAngle, 1.0f);
  const float step = std::min(pace * turnSpeed * Clock::DeltaTime(), std::abs(angle));
  _currentYRotation = std::fmod(_currentYRotation + std::copysign(step, angle), 360.0f);
  Transform().SetLocalAngles({0, _currentYRotation, 0});
}

}  // namespace quillmoor
