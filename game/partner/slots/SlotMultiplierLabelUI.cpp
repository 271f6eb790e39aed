#include "game/partner/slots/SlotMultiplierLabelUI.h"

#include "engine/ui/Label.h"

namespace quillmoor {

using namespace engine;

COMPONENT(SlotMultiplierLabelUI, Component, _textOn, _textOff)

void SlotMultiplierLabelUI::SetLabel(const std::string& text) {
  _textOn->SetText(text);
  _textOff->SetText(text);
}

void SlotMultiplierLabelUI::SetFocus(bool isActive) {
  _isFocus = isActive;
  _textOn->Owner().GetOrAdd<Group>().FadeTo(isActive ? 1 : 0, 0.2f).Play();
  _textOff->Owner().GetOrAdd<Group>().FadeTo(isActive ? 0 : 1, 0.2f).Play();
}

}  // namespace quillmoor
