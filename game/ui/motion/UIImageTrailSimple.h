#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Stretches a flying picture along its way, the more the faster it flies.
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
