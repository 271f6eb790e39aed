#include "game/ui/controls/GenericButton.h"

#include "engine/ui/Label.h"
#include "engine/ui/LookPainter.h"
#include "game/core/haptics/Haptics.h"

namespace quillmoor {

using namespace engine;

COMPONENT(GenericButton, Button, ignoreStateTransitions, animate, _enabledGroup, _disabledGroup)

void GenericButton::OnEnable() {
  if (!_disabledGroup && _enabledGroup) _enabledGroup->SetActive(true);
}

void GenericButton::OnTouchClick(Touch& touch) {
  Squeeze();
  Haptics::HapticLight();
  Button::OnTouchClick(touch);
}

void GenericButton::Squeeze() {
  if (!animate || !_enabledGroup) return;
  _sequence.Complete();
  SceneTransform& place = _enabledGroup->Transform();
  const float y = place.LocalPosition().y;
  const auto stretch = [&place](Vector3 scale) { return place.ScaleTo(scale, TWEEN_DURATION); };
  _sequence = Sequence(*_enabledGroup)
                  .Append(place.MoveLocalYTo(y - 3, TWEEN_DURATION))
                  .Append(stretch({0.99f, 1, 1}))
                  .Append(stretch({0.99f, 0.95f, 1}))
                  .Append(stretch({0.99f, 1, 1}))
                  .Append(stretch({1, 1, 1}))
                  .Append(place.MoveLocalYTo(y, TWEEN_DURATION))
                  .Play();
}

void GenericButton::ShowInteractable(bool isInteractable) {
  if (ignoreStateTransitions) return;
  isInteractable ? SetAsEnabled() : SetAsDisabled();
}

void GenericButton::SetAsEnabled() {
  if (_disabledGroup) _disabledGroup->SetActive(false);
  _enabledGroup->SetActive(true);
}

void GenericButton::SetAsDisabled() {
  if (!_disabledGroup) return;
  _disabledGroup->SetActive(true);
  _enabledGroup->SetActive(false);
}

Ref<Label> GenericButton::GetEnabledText() const {
  return _enabledGroup->FindBelow<Label>();
}

Ref<Label> GenericButton::GetDisabledText() const {
  return _disabledGroup ? _disabledGroup->FindBelow<Label>() : Ref<Label>();
}

Ref<LookPainter> GenericButton::Face() const {
  const Ref<SceneObject>& group =
      _disabledGroup && _disabledGroup->IsActive() ? _disabledGroup : _enabledGroup;
  return group ? group->Find<LookPainter>() : Ref<LookPainter>();
}

}  // namespace quillmoor
