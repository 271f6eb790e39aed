#include "game/board/skins/SetCollider.h"

#include "engine/physics/Collider.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SetCollider, Component)

void SetCollider::Awake() {
  _collider = Owner().Find<Collider>();
}

void SetCollider::DisableCollider() {
  if (_collider) _collider->SetEnabled(false);
}
void SetCollider::EnableCollider() {
  if (_collider) _collider->SetEnabled(true);
}
void SetCollider::DelayedEnableCollider(float delay) {
  CallLater("enable", delay, [this] { EnableCollider(); });
}

}  // namespace quillmoor
