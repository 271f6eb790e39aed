#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Drives a walking figure by how it moves. Its skins are switched off until they are built.
class HumanoidAnimationControl : public engine::Component {
  WIRED
 public:
  /// World units a second, softened over the last frames.
  engine::Vector3 averageVel{0};

 protected:
  void OnEnable() override { lastPos = Transform().Position(); }
  void Update() override;

 private:
  engine::Vector3 lastPos{0};
};

}  // namespace quillmoor
