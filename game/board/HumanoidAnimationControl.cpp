#include "game/board/HumanoidAnimationControl.h"

namespace quillmoor {

using namespace engine;

COMPONENT(HumanoidAnimationControl, Component)

void HumanoidAnimationControl::Update() {
  const Vector3 place = Transform().Position();
  const Vector3 velocity = Clock::Frame() > 0 ? (place - lastPos) / Clock::Frame() : Vector3(0);
  averageVel = (velocity + averageVel) * 0.5f;
  lastPos = place;
}

}  // namespace quillmoor
