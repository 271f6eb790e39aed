#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class Skin;

/// Lets a figure stand, walk or run as fast as it really moves.
class HumanoidAnimationControl : public engine::Component {
  WIRED
 public:
  float runVelocityThreshold = 6;

  /// World units a second, softened over the last frames.
  engine::Vector3 averageVel{0};

  void SetSkin(Skin& newSkin);
  /// After it was put elsewhere, so that it does not run there.
  void SetLastPositionToCurrentPosition();

  // Its hands.
  void Hold();
  void Eat();
  void StopUpperBodyAction();

 protected:
  void OnEnable() override { SetLastPositionToCurrentPosition(); }
  void Update() override;

 private:
  engine::Ref<Skin> skin{engine::Optional};
  engine::Vector3 lastPos{0};
};

}  // namespace quillmoor
