#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Turns something on and on, by so many degrees in each step of the physics.
class Rotate : public engine::Component {
  WIRED
 protected:
  void PhysicsUpdate() override;

 private:
  float xSpeed = 0, ySpeed = 0, zSpeed = 0;
};

}  // namespace quillmoor
