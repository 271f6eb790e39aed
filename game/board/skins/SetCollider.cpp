#include "game/board/skins/SetCollider.h"

#include "engine/physics/Collider.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SetCollider, Component)

void SetCollider::Awake() {
  collider = Owner().Find<Collider>();
}

void SetCollider::DisableCollider() {
  if (collider) collider->SetEnabled(false);
}
void SetCollider::EnableCollider() {
  if (collider) collider->SetEnabled(true);
}
void SetCollider::DelayedEnableCollider(float delay) {
  CallLater("enable", delay, [this] { EnableCollider(); });
}

}  // namespace quillmoor
