#include "game/ui/motion/FadeInOutMotion.h"

#include <cmath>

namespace quillmoor {

using namespace engine;

COMPONENT(FadeInOutMotion, Component, _fadeInOnEnable, _onEnableDelay, _fadeInDuration, _fadeInEase,
          _fadeOutDuration, _fadeOutEase, _canvasGroup)

Group& FadeInOutMotion::CanvasGroup() {
  if (!_canvasGroup) _canvasGroup = Owner().GetOrAdd<Group>();
  return *_canvasGroup;
}

void FadeInOutMotion::OnEnable() {
  if (!_fadeInOnEnable) return;
  SetAlpha(0);
  FadeIn(_onEnableDelay);
}

void FadeInOutMotion::FadeIn(float delay, Action<> onComplete) {
  FadeInAsync(delay, std::move(onComplete)).Forget();
}

void FadeInOutMotion::FadeOut(float delay, Action<> onComplete, float overrideDuration) {
  FadeOutAsync(delay, std::move(onComplete), overrideDuration).Forget();
}

Task<> FadeInOutMotion::FadeInAsync(float delay, Action<> onComplete) {
  return Fade(true, _fadeInDuration, _fadeInEase, delay, std::move(onComplete));
}

Task<> FadeInOutMotion::FadeOutAsync(float delay, Action<> onComplete, float overrideDuration) {
  const float duration = overrideDuration != 0 ? overrideDuration : _fadeOutDuration;
  return Fade(false, duration, _fadeOutEase, delay, std::move(onComplete));
}

Task<> FadeInOutMotion::Fade(bool isIn, float duration, Ease ease, float delay, Action<> onComplete) {
  _fadeMotionHandle.Cancel();
  const float from = isIn ? 0 : 1, to = 1 - from;
  if (std::abs(CanvasGroup().Alpha() - to) < 1e-6f) {
    SetTappable(isIn);
    co_return;
  }
  const auto motion = CanvasGroup().FadeTo(to, duration).From(from).Ease(ease).Delay(delay).Play();
  _fadeMotionHandle = motion;
  if (!co_await motion) co_return;
  SetTappable(isIn);
  onComplete();
}

void FadeInOutMotion::SetTappable(bool takesTaps) {
  CanvasGroup().isInteractable = takesTaps;
  CanvasGroup().blocksInput = takesTaps;
}

}  // namespace quillmoor
