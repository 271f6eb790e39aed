#include "game/board/skins/HumanoidAnimationControl.h"

#include "game/board/skins/Skin.h"

namespace quillmoor {

using namespace engine;

COMPONENT(HumanoidAnimationControl, Component, runVelocityThreshold, skin)

void HumanoidAnimationControl::SetSkin(Skin& newSkin) {
  skin = newSkin;
}

void HumanoidAnimationControl::SetLastPositionToCurrentPosition() {
  _lastPos = Transform().Position();
}

void HumanoidAnimationControl::Update() {
  const Vector3 now = Transform().Position();
  const float frame = Clock::DeltaTime();
  const Vector3 velocity = frame > 0 ? (now - _lastPos) / frame : Vector3(0);
  _lastPos = now;
  averageVel = (velocity + averageVel) / 2.0f;
  if (!skin) return;
  constexpr float kStanding = 0.1f;
  const float speed = std::hypot(averageVel.x, averageVel.z);
  if (speed > runVelocityThreshold) {
    skin->Run(speed);
  } else if (speed > kStanding) {
    skin->Walk(speed);
  } else {
    skin->Idle();
  }
}

void HumanoidAnimationControl::Hold() {
  if (skin) skin->Act("Hold");
}
void HumanoidAnimationControl::Eat() {
  if (skin) skin->Act("Eat");
}
void HumanoidAnimationControl::StopUpperBodyAction() {
  if (skin) skin->Act("Rest");
}

}  // namespace quillmoor
