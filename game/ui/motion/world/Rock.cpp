#include "game/ui/motion/world/Rock.h"

#include <cmath>

namespace quillmoor {

using namespace engine;

COMPONENT(Rock, Component, rockMagnitude, rockSpeed, rockAxis)

void Rock::Update() {
  const float swing = rockMagnitude * static_cast<float>(std::sin(Clock::Now() * rockSpeed));
  Transform().SetLocalAngles(rockAxis * swing);
  Transform().SetLocalRotation(_startLocalRotation * Transform().LocalRotation());
}

}  // namespace quillmoor
