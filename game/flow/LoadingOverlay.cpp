#include "game/flow/LoadingOverlay.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LoadingOverlay, View)

namespace {
Ref<LoadingOverlay> instance;
}

Ref<LoadingOverlay> LoadingOverlay::Instance() {
  return instance;
}

void LoadingOverlay::Awake() {
  instance = *this;
  Scenes::KeepAlways(Owner());
  View::Awake();
}

void LoadingOverlay::Show(bool isInstant) {
  // It may be visible already, if an ad was shown before the scene change.
  if (!isVisible() || IsHiding()) View::Show(isInstant);
}

void LoadingOverlay::Cover() {
  if (instance) instance->Show(false);
}

void LoadingOverlay::Uncover() {
  if (instance) instance->Hide();
}

Task<> LoadingOverlay::WaitUntilCovered() {
  co_await Until([] { return !instance || !instance->IsFadingIn(); });
}

Task<> LoadingOverlay::WaitUntilGone() {
  co_await Until([] { return !instance || (!instance->isVisible() && !instance->IsHiding()); });
}

}  // namespace quillmoor
