#include "game/ui/controls/UIProgressBarSliced.h"

#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UIProgressBarSliced, Component, _fill, _text)

void UIProgressBarSliced::SetProgress(int progress, int max) {
  SetText(Format("{} / {}", progress, max));
  SetProgress(max > 0 ? static_cast<float>(progress) / static_cast<float>(max) : progress > 0 ? 1.0f : 0.0f);
}

void UIProgressBarSliced::SetProgress(float progress) {
  if (_fill) _fill->SetValue(progress);
}

void UIProgressBarSliced::SetText(const std::string& text) {
  if (_text) _text->SetText(text);
}

void UIProgressBarSliced::SetTextEnabled(bool value) {
  if (_text) _text->Owner().SetActive(value);
}

}  // namespace quillmoor
