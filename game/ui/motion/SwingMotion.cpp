#include "game/ui/motion/SwingMotion.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SwingMotion, RepeatedMotion, _offset, _delay, isVertical)

void SwingMotion::Awake() {
  if (_autoPlay) Play();
}

MotionHandle SwingMotion::CreateAndPlayMotion() {
  SceneTransform& transform = Transform();
  Motion<float> motion =
      isVertical ? transform.MoveLocalYTo(_offset, _duration) : transform.MoveLocalXTo(_offset, _duration);
  return motion.Relative().Loops(_loops, LoopKind::BackAndForth).DelayEveryLoop(_delay).Play();
}

}  // namespace quillmoor
