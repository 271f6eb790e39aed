#pragma once

#include "game/ui/motion/RepeatedMotion.h"

namespace quillmoor {

/// Shakes its object from side to side, with a pause before each shake.
class ShakeMotion : public RepeatedMotion {
  REFLECTED
 protected:
  void Awake() override;
  engine::MotionHandle CreateAndPlayMotion() override;

 private:
  float _strength = 12;
  float _delay = 1;
};

}  // namespace quillmoor
