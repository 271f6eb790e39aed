#include "engine/ui/Button.h"

#include "engine/ui/LookPainter.h"

namespace engine {

COMPONENT(Button, TouchTarget, _sound, _sinkSeconds)

Event<Button&>& Button::OnAnyClick() {
  static Event<Button&> event;
  return event;
}

void Button::Click() {
  if (!IsInteractable() || !IsActiveAndEnabled()) return;
  const Ref<Button> self = *this;
  OnAnyClick()(*this);
  if (self && !_click.IsEmpty()) _click.Run(Owner());
  if (self) onClick();
}

void Button::SetInteractable(bool isInteractable) {
  if (isInteractable == IsInteractable()) return;
  _state = isInteractable ? State::Normal : State::Off;
  ShowInteractable(isInteractable);
  if (!isInteractable) LetGo();
}

void Button::ShowInteractable(bool isInteractable) {
  Group& group = Owner().GetOrAdd<Group>();
  group.isInteractable = isInteractable;
  group.isDimming = true;
}

Ref<LookPainter> Button::Face() const {
  return Owner().Find<LookPainter>();
}

void Button::OnTouchDown(Touch& touch) {
  if (!IsInteractable()) return;
  touch.isUsed = true;
  _state = State::Pressed;
  _isHeld = true;
  // Sink half of the way at once, so that even a very short tap is visible in the next frame.
  if (const Ref<LookPainter> face = Face()) face->SetSink(std::max(face->Sink(), 0.5f));
  SinkTo(1);
  onPressed(true);
}

void Button::OnTouchExit(Touch&) {
  LetGo();
}

void Button::LetGo() {
  if (!std::exchange(_isHeld, false)) return;
  if (_state == State::Pressed) _state = State::Normal;
  SinkTo(0);
  onPressed(false);
}

void Button::OnTouchClick(Touch&) {
  Click();
}

void Button::OnDisable() {
  if (_state == State::Pressed) _state = State::Normal;
  _isHeld = false;
  _sinking.Cancel();
  if (const Ref<LookPainter> face = Face()) face->SetSink(0);
}

void Button::SinkTo(float fraction) {
  const Ref<LookPainter> face = Face();
  if (!face) return;
  _sinking.Cancel();
  const auto get = [face] { return face->Sink(); };
  const auto set = [face](float sink) { face->SetSink(sink); };
  _sinking =
      Motion(Property{*face, get, set}, fraction, _sinkSeconds).Ease(Ease::OutQuad).InRealTime().Play();
}

}  // namespace engine
