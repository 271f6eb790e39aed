#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Grows into its place whenever it is shown.
class ScaleOnEnable : public engine::Component {
  REFLECTED
 protected:
  void OnEnable() override;

 private:
  void ScaleIn();
  engine::Vector3 startScale{0}, targetScale{1};
  float duration = 0.3f, delay = 0;
  engine::Ease ease = engine::Ease::OutBack;
  engine::MotionHandle _motion;
};

}  // namespace quillmoor
