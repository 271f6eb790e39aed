#include "game/ui/panels/BackGradient.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BackGradient, Component, showDuration, hideDuration, showOnEnable)
OPERATIONS(BackGradient, Show, Hide)

void BackGradient::Attach() {
  if (_gradient) return;
  _gradient = Owner().GetOrAdd<Group>();
  _fullAlpha = _gradient->Alpha();
}

void BackGradient::OnEnable() {
  if (!showOnEnable) return;
  Attach();
  _gradient->SetAlpha(0);
  Show();
}

void BackGradient::Show() {
  Attach();
  Owner().SetActive(true);
  _gradientHandle.Cancel();
  _gradientHandle = _gradient->FadeTo(_fullAlpha, showDuration).Play();
}

void BackGradient::Hide() {
  Attach();
  _gradientHandle.Cancel();
  _gradientHandle = _gradient->FadeTo(0, hideDuration).Play();
}

}  // namespace quillmoor
