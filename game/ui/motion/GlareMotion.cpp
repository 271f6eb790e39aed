#include "game/ui/motion/GlareMotion.h"

namespace quillmoor {

using namespace engine;

COMPONENT(GlareMotion, Component, _autoPlay, _fromAnchoredPosition, _toAnchoredPosition, _passDuration,
          _passDelay, _loops, _ease)
OPERATIONS(GlareMotion, Glare)

void GlareMotion::Start() {
  if (_autoPlay) Glare();
}

void GlareMotion::Glare() {
  _motionHandle.Cancel();
  const Vector3 from(_fromAnchoredPosition, 0), to(_toAnchoredPosition, 0);
  Transform().SetLocalPosition(from);
  _motionHandle = Transform()
                      .MoveLocalTo(to, _passDuration)
                      .From(from)
                      .Ease(_ease)
                      .Loops(_loops)
                      .DelayEveryLoop(_passDelay)
                      .Play();
}

}  // namespace quillmoor
