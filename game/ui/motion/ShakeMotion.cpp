#include "game/ui/motion/ShakeMotion.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ShakeMotion, RepeatedMotion, _strength, _delay)

void ShakeMotion::Awake() {
  if (_autoPlay) Play();
}

Motion<float> ShakeMotion::Shake(SceneTransform& transform, float strength, float seconds) {
  return transform.MoveLocalXTo(strength, seconds).Along([](float from, float reach, float share) {
    return from + reach * SwingAt({}, share);
  });
}

MotionHandle ShakeMotion::CreateAndPlayMotion() {
  return Shake(Transform(), _strength, _duration).Loops(_loops).DelayEveryLoop(_delay).Play();
}

}  // namespace quillmoor
