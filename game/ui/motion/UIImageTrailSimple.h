#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Stretches a moving image in the direction of its movement: the faster, the longer.
class UIImageTrailSimple : public engine::Component {
  REFLECTED
 protected:
  void PhysicsUpdate() override;

 private:
  engine::Vector3 _oldPosition{0};
  float _magnitude = 1;
  float _smoothScale = 10;
  float _scaleDistortion = 1;
  float _MaxDistortion = 5;
};

}  // namespace quillmoor
