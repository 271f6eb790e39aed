#include "game/ui/motion/Pulse.h"

#include "engine/ui/Painter.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Pulse, Component, separateAxis, frames, useCurveAsMultiplier, autoStartPulsing, pulseDelay,
          singlePulse)
OPERATIONS(Pulse, SinglePulse, SinglePulseAndFade, StartPulsing, StopPulsing)

void Pulse::ResetScale() {
  _initScale = Transform().LocalScale();
}

void Pulse::OnEnable() {
  if (singlePulse) {
    Transform().SetLocalScale(CalcScale(0));
    if (pulseDelay <= 0) return SinglePulse();
    CallLater("pulse", pulseDelay, [this] { SinglePulse(); });
  } else if (autoStartPulsing) {
    if (pulseDelay <= 0) return StartPulsing();
    CallLater("pulse", pulseDelay, [this] { StartPulsing(); });
  }
}

Vector3 Pulse::CalcScale(int frame) const {
  static const Curve curve({{0, 1}, {0.5f, 1.05f}, {1, 1}});
  const float scale = curve.At(static_cast<float>(frame) / static_cast<float>(std::max(1, frames)));
  return useCurveAsMultiplier ? _initScale * scale : Vector3(scale);
}

void Pulse::SinglePulse() {
  StopRoutine("single");
  if (Owner().IsActiveInHierarchy()) StartRoutine(SinglePulseRoutine(), "single");
}

void Pulse::SinglePulseAndFade() {
  StopRoutine("fade");
  if (Owner().IsActiveInHierarchy()) StartRoutine(SinglePulseAndFadeRoutine(), "fade");
}

Routine Pulse::SinglePulseRoutine() {
  for (int i = 0; i <= frames; ++i) {
    Transform().SetLocalScale(CalcScale(i));
    co_await NextFrame();
  }
}

Routine Pulse::SinglePulseAndFadeRoutine() {
  Group& group = Owner().GetOrAdd<Group>();
  const int half = frames / 2;
  for (int i = 0; i <= frames; ++i) {
    Transform().SetLocalScale(CalcScale(i));
    if (i > half) group.SetAlpha(1 - static_cast<float>(i - half) / static_cast<float>(frames - half));
    co_await NextFrame();
  }
}

void Pulse::StartPulsing() {
  if (Owner().IsActiveInHierarchy()) PulseRoutine().Forget();
}

void Pulse::StopPulsing() {
  _pulseCts.Cancel();
}

Task<> Pulse::PulseRoutine() {
  co_await CancelledBy(_pulseCts.Restart());
  while (Owner().IsActiveInHierarchy()) {
    for (int i = 0; i <= frames; ++i) {
      Transform().SetLocalScale(CalcScale(i));
      co_await NextFrame();
    }
  }
}

}  // namespace quillmoor
