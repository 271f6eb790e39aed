#include "game/ui/motion/world/RandomRotation.h"

#include "engine/Random.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RandomRotation, Component, rotations)

void RandomRotation::Start() {
  if (rotations.empty()) return;
  Transform().SetLocalAngles(rotations[Random::Int(0, static_cast<int32_t>(rotations.size()))]);
}

}  // namespace quillmoor
