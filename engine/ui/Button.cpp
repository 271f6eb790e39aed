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
  Group& group = Owner().GetOrAdd<Group>();
  group.isInteractable = isInteractable;
  group.isDimming = true;
  if (!isInteractable) SinkTo(0);
}

void Button::OnTouchDown(Touch& touch) {
  if (!IsInteractable()) return;
  touch.isUsed = true;
  _state = State::Pressed;
  // Half of the way at once, so that the shortest tap shows in the next frame.
  if (const Ref<LookPainter> look = Owner().Find<LookPainter>()) look->SetSink(std::max(look->Sink(), 0.5f));
  SinkTo(1);
}

void Button::OnTouchExit(Touch&) {
  if (_state != State::Pressed) return;
  _state = State::Normal;
  SinkTo(0);
}

void Button::OnTouchClick(Touch&) {
  Click();
}

void Button::OnDisable() {
  if (_state == State::Pressed) _state = State::Normal;
  _sinking.Cancel();
  if (const Ref<LookPainter> look = Owner().Find<LookPainter>()) look->SetSink(0);
}

void Button::SinkTo(float share) {
  const Ref<LookPainter> look = Owner().Find<LookPainter>();
  if (!look) return;
  _sinking.Cancel();
  const auto get = [look] { return look->Sink(); };
  const auto set = [look](float sink) { look->SetSink(sink); };
  _sinking = Motion(Property{*look, get, set}, share, _sinkSeconds).Ease(Ease::OutQuad).InRealTime().Play();
}

}  // namespace engine
