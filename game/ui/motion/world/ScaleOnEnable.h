#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Scales its object up whenever it is activated.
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
