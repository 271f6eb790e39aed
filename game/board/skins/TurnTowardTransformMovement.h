#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class HumanoidAnimationControl;

/// Turns the model of a figure towards where the figure walks, and back to its own direction when it stands.
class TurnTowardTransformMovement : public engine::Component {
  WIRED
 public:
  engine::Vector3 defaultDirection{0, 0, -1};

 protected:
  void Start() override;
  void OnEnable() override { currentYRotation = Transform().LocalAngles().y; }
  void LateUpdate() override;

 private:
  /// Degrees around the axis, negative against it.
  static float GetAngle(engine::Vector3 from, engine::Vector3 to, engine::Vector3 axis);

  static constexpr float turnSpeed = 2000;  // degrees a second
  engine::Ref<HumanoidAnimationControl> humanoidAnimationControl{engine::Optional};
  float fallOffAngle = 90;  // within so many degrees it slows down
  float currentYRotation = 0;
};

}  // namespace quillmoor
