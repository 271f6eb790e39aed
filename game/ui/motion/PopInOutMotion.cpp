#include "game/ui/motion/PopInOutMotion.h"

#include <cmath>

namespace quillmoor {

using namespace engine;

COMPONENT(PopInOutMotion, Component, _popInOnEnable, _onEnableDelay, _startPoppedOut, _popInDuration,
          _popInEase, _popOutDuration, _popOutEase, target)
OPERATIONS(PopInOutMotion, PopIn, PopOut)

void PopInOutMotion::Awake() {
  if (_startPoppedOut) Transform().SetLocalScale(0);
}

void PopInOutMotion::OnEnable() {
  if (!_popInOnEnable) return;
  Transform().SetLocalScale(0);
  PopIn(_onEnableDelay);
}

Task<> PopInOutMotion::PopInAsync(float delay) {
  return Pop(0, target, _popInDuration, _popInEase, delay);
}

Task<> PopInOutMotion::PopOutAsync(float delay) {
  return Pop(Transform().LocalScale().x, 0, _popOutDuration, _popOutEase, delay);
}

Task<> PopInOutMotion::Pop(float from, float to, float duration, Ease ease, float delay) {
  _motion.Cancel();
  if (std::abs(Transform().LocalScale().x - to) < 1e-6f) co_return;
  const MotionHandle motion =
      Transform().ScaleTo(to, duration).From(Vector3(from)).Ease(ease).Delay(delay).Play();
  _motion = motion;
  co_await motion;
}

}  // namespace quillmoor
