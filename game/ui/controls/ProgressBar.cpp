#include "game/ui/controls/ProgressBar.h"

#include <cmath>

#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "engine/ui/Slider.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ProgressBar, Component, _maxValue, lblProgress, lblFormat)
COMPONENT(SliderProgressBar, ProgressBar, slider)
COMPONENT(RadialProgressBar, ProgressBar, fillRange, imgFill, _maximum)

namespace {
void ReplaceAll(std::string& text, std::string_view mark, const std::string& value) {
  for (size_t at = text.find(mark); at != std::string::npos; at = text.find(mark, at + value.size())) {
    text.replace(at, mark.size(), value);
  }
}
}  // namespace

Motion<float> ProgressBar::ValueTo(float value, float seconds) {
  return {Property{*this, [this] { return Value(); }, [this](float now) { SetValue(now); }}, value, seconds};
}

void ProgressBar::SetMaxValue(int maxValue) {
  _maxValue = maxValue;
  Redraw();
}

void ProgressBar::UpdateProgressLabel() {
  if (!lblProgress) return;
  const float current = std::nearbyint(Value() * static_cast<float>(MaxValue()));
  std::string text = lblFormat;
  ReplaceAll(text, "{current}", ToText(static_cast<int64_t>(current)));
  ReplaceAll(text, "{maximum}", ToText(MaxValue()));
  lblProgress->SetText(text);
}

void SliderProgressBar::Awake() {
  if (!slider) slider = Owner().Find<Slider>();
}

float SliderProgressBar::Value() const {
  return slider ? slider->Value() : 0;
}

void SliderProgressBar::SetValue(float value) {
  if (slider) slider->SetValue(value);
  Redraw();
}

void RadialProgressBar::Awake() {
  imgFill->fill = Quad::Fill::Radial;
}

float RadialProgressBar::Value() const {
  return fillRange.InverseLerp(imgFill->filled);
}

void RadialProgressBar::SetValue(float value) {
  imgFill->filled = fillRange.Lerp(value);
  Redraw();
}

}  // namespace quillmoor
