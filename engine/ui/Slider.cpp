#include "engine/ui/Slider.h"

namespace engine {

COMPONENT(Slider, TouchTarget, _fill, _handle, _value, _least, _most, _canDrag)

void Slider::LateUpdate() {
  // Update the bar when the layout has changed the length of its track.
  Box& track = Owner().GetOrAdd<Box>();
  track.LayOutNow();
  if (track.Size() != _shownSize) Show();
}

void Slider::SetEnds(float least, float most) {
  _least = least;
  _most = std::max(least, most);
  SetValue(_value);
  Show();
}

void Slider::SetValue(float value) {
  value = std::clamp(value, _least, _most);
  if (value == _value) return;
  _value = value;
  Show();
  onChanged(_value);
}

Motion<float> Slider::ValueTo(float value, float seconds) {
  return Motion(Property{*this, [this] { return _value; }, [this](float v) { SetValue(v); }}, value, seconds);
}

void Slider::Show() {
  if (!_fill) return;
  const float fraction = _most > _least ? (_value - _least) / (_most - _least) : 0;
  Box& track = Owner().GetOrAdd<Box>();
  _shownSize = track.Size();
  const float room = track.Size().x - track.padding.Width();
  // Show at least a square, because shorter bars have no room for their round ends.
  const float least = fraction > 0 ? std::min(room, track.Size().y - track.padding.Height()) : 0;
  _fill->width = Measure::Of(std::max(least, room * fraction));
  _fill->Changed();
  if (!_handle) return;
  _handle->anchor = Vector2(fraction, 0.5f);
  _handle->pivot = Vector2(0.5f);
  _handle->Changed();
}

void Slider::OnTouchDown(Touch& touch) {
  if (_canDrag) Follow(touch);
}
void Slider::OnDrag(Touch& touch) {
  Follow(touch);
}

void Slider::Follow(const Touch& touch) {
  const Ref<Box> track = Owner().Find<Box>();
  const Rect area = track->Area();
  if (area.Size().x <= 0) return;
  SetValue(_least + (track->ToLocal(touch.place).x - area.min.x) / area.Size().x * (_most - _least));
}

}  // namespace engine
