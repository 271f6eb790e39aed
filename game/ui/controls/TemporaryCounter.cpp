#include "game/ui/controls/TemporaryCounter.h"

#include "engine/ui/Painter.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TemporaryCounter, Component, _title)

void TemporaryCounter::Awake() {
  Group& group = Owner().GetOrAdd<Group>();
  group.SetAlpha(0);
  group.blocksInput = false;
}

/// Keeps the counters visible for a moment after the last reward, so that the player can read them.
void TemporaryCounter::Update() {
  constexpr float kStays = 1.2f, kFades = 0.2f;
  std::erase_if(_awaited, [](const Ref<SceneObject>& reward) { return !reward; });
  if (!_awaited.empty()) _shownUntil = Clock::Now() + kStays;
  const bool isNeeded = Clock::Now() < _shownUntil;
  if (std::exchange(_isShown, isNeeded) == isNeeded) return;
  Owner().Find<Group>()->FadeTo(isNeeded ? 1.0f : 0.0f, kFades).Play();
  if (_title) _title->GetOrAdd<Group>().FadeTo(isNeeded ? 0.0f : 1.0f, kFades).Play();
}

}  // namespace quillmoor
