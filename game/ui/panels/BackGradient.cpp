#include "game/ui/panels/BackGradient.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BackGradient, Component, showDuration, hideDuration, showOnEnable)
OPERATIONS(BackGradient, Show, Hide)

void BackGradient::Attach() {
  if (gradient) return;
  gradient = Owner().GetOrAdd<Group>();
  _fullAlpha = gradient->Alpha();
}

void BackGradient::OnEnable() {
  if (!showOnEnable) return;
  Attach();
  gradient->SetAlpha(0);
  Show();
}

void BackGradient::Show() {
  Attach();
  Owner().SetActive(true);
  gradientHandle.Cancel();
  gradientHandle = gradient->FadeTo(_fullAlpha, showDuration).Play();
}

void BackGradient::Hide() {
  Attach();
  gradientHandle.Cancel();
  gradientHandle = gradient->FadeTo(0, hideDuration).Play();
}

}  // namespace quillmoor
