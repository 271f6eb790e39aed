#include "game/ui/motion/world/FaceDirection.h"

namespace quillmoor {

using namespace engine;

COMPONENT(FaceDirection, Component, direction)

void FaceDirection::LateUpdate() {
  if (glm::length(direction) > 0) Transform().LookAt(Transform().Position() + direction);
}

}  // namespace quillmoor
