#include "game/board/skins/Skin.h"

#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Skin, Component, animator, upperBody)

void Skin::Move(int state, float speed) {
  if (!animator) return;
  animator->SetValue("State", state);
  animator->speed = speed;
}

void Skin::Act(std::string_view action) {
  if (upperBody) upperBody->Trigger(action);
}

void Skin::DisableAnimator() {
  if (animator) animator->SetEnabled(false);
}

Ref<SceneObject> Skin::GetBone(std::string_view bone) const {
  return animator ? animator->Owner().FindChild(bone) : Ref<SceneObject>();
}

void Skin::CopyPoseOf(const Skin& worn) {
  for (const char* name : {"body", "leftHand", "rightHand", "leftFoot", "rightFoot"}) {
    const Ref<SceneObject> mine = GetBone(name), other = worn.GetBone(name);
    if (!mine || !other) continue;
    mine->Transform().SetLocalAngles(other->Transform().LocalAngles());
    const Ref<Body> body = mine->Find<Body>(), otherBody = other->Find<Body>();
    if (body && otherBody) body->SetKinematic(otherBody->IsKinematic());
  }
}

}  // namespace quillmoor
