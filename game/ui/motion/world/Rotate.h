#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Rotates its object endlessly, by `xSpeed`, `ySpeed` and `zSpeed` degrees in each physics step.
class Rotate : public engine::Component {
  REFLECTED
 protected:
  void PhysicsUpdate() override;

 private:
  float xSpeed = 0, ySpeed = 0, zSpeed = 0;
};

}  // namespace quillmoor
