#include "game/ui/motion/world/Rotate.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Rotate, Component, xSpeed, ySpeed, zSpeed)

void Rotate::PhysicsUpdate() {
  const Quaternion former = Transform().LocalRotation();
  Transform().SetLocalAngles({xSpeed, ySpeed, zSpeed});
  Transform().SetLocalRotation(former * Transform().LocalRotation());
}

}  // namespace quillmoor
