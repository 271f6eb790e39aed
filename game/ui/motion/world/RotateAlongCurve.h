#pragma once

#include "engine/Scene.h"
#include "engine/animation/Curve.h"

namespace quillmoor {

/// Turns something to and fro by a curve, over and over. Several of a kind can start at different moments.
class RotateAlongCurve : public engine::Component {
  REFLECTED
 protected:
  void Start() override;
  void Update() override;

 private:
  engine::Curve rotateCurve;
  float rotateSpeed = 1;            // rounds a second
  engine::Vector3 rotateVector{0};  // degrees where the curve is 1
  bool local = true;
  bool randomizeStart = false;
  float _offset = 0;
};

}  // namespace quillmoor
