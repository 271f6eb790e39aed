#pragma once

#include "engine/Scene.h"
#include "engine/animation/Curve.h"

namespace quillmoor {

/// Rotates its object repeatedly by a curve over time. With `randomizeStart`, similar objects are out of
/// step.
class RotateAlongCurve : public engine::Component {
  REFLECTED
 protected:
  void Start() override;
  void Update() override;

 private:
  engine::Curve rotateCurve;
  float rotateSpeed = 1;            // repetitions a second
  engine::Vector3 rotateVector{0};  // degrees where the curve is 1
  bool local = true;
  bool randomizeStart = false;
  float _offset = 0;
};

}  // namespace quillmoor
