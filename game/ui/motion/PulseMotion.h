#pragma once

#include "game/ui/motion/RepeatedMotion.h"

namespace quillmoor {

/// Lets something grow and shrink between two sizes. It begins anew each time it is shown.
class PulseMotion : public RepeatedMotion {
  WIRED
 protected:
  void OnEnable() override;
  engine::MotionHandle CreateAndPlayMotion() override;

 private:
  engine::Vector3 _fromScale{1}, _toScale{1.1f};
  engine::Ease _ease = engine::Ease::InOutSine;
};

}  // namespace quillmoor
