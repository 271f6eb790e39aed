#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Tilts its object back and forth, such as a boat.
class Rock : public engine::Component {
  REFLECTED
 protected:
  void Start() override { _startLocalRotation = Transform().LocalRotation(); }
  void Update() override;

 private:
  float rockMagnitude = 5;  // degrees
  float rockSpeed = 1;      // radians a second
  engine::Vector3 rockAxis{0, 0, 1};
  engine::Quaternion _startLocalRotation{1, 0, 0, 0};
};

}  // namespace quillmoor
