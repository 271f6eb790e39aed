#include "game/ui/motion/PulseMotion.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PulseMotion, RepeatedMotion, _fromScale, _toScale, _ease)

void PulseMotion::OnEnable() {
  if (_autoPlay) Restart();
}

MotionHandle PulseMotion::CreateAndPlayMotion() {
  return Transform()
      .ScaleTo(_toScale, _duration)
      .From(_fromScale)
      .Ease(_ease)
      .Loops(_loops, LoopKind::BackAndForth)
      .Play();
}

}  // namespace quillmoor
