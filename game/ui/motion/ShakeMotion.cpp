#include "game/ui/motion/ShakeMotion.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ShakeMotion, RepeatedMotion, _strength, _delay)

void ShakeMotion::Awake() {
  if (_autoPlay) Play();
}

MotionHandle ShakeMotion::CreateAndPlayMotion() {
  return Transform().PunchPosition({_strength, 0, 0}, _duration).Loops(_loops).DelayEveryLoop(_delay).Play();
}

}  // namespace quillmoor
