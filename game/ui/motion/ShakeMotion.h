#pragma once

#include "game/ui/motion/RepeatedMotion.h"

namespace quillmoor {

/// Lets something tremble from side to side, with a rest before each time.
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
