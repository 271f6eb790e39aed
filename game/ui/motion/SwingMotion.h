#pragma once

#include "game/ui/motion/RepeatedMotion.h"

namespace quillmoor {

/// Moves its object back and forth along one axis, such as an arrow that points at something.
class SwingMotion : public RepeatedMotion {
  REFLECTED
 protected:
  void Awake() override;
  engine::MotionHandle CreateAndPlayMotion() override;

 private:
  float _offset = 20;
  float _delay = 0;
  bool isVertical = false;
};

}  // namespace quillmoor
