#include "game/partner/screens/PartnerEventProgressElement.h"

#include "engine/animation/Animator.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerEventProgressElement, Component, _animator)

void PartnerEventProgressElement::Show(bool show) {
  Owner().SetActive(show);
  if (show) SetAnimationState(_state, false);
}

void PartnerEventProgressElement::SetAnimationState(int state, bool showTransition) {
  _state = state;
  if (_animator->Value("State") == static_cast<float>(state)) return;
  _animator->Trigger("ChangeState");
  _animator->SetValue("State", state);
  _animator->SetValue("Transition", showTransition);
}

}  // namespace quillmoor
