#include "game/menu/tutorials/TutorialTag.h"

#include <algorithm>

#include "engine/ui/Button.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TutorialTag, Component, tag, _buttons, _steps, _onTutorialStart, _onTutorialEnd)

void TutorialTag::Awake() {
  std::erase_if(_buttons, [](const Ref<Button>& button) { return !button; });
  if (_buttons.empty()) _buttons = Owner().FindAllBelow<Button>();
}

void TutorialTag::OnEnable() {
  for (const Ref<Button>& button : _buttons) {
    if (button) button->onClick.Add({*this, &TutorialTag::OnClick});
  }
}

void TutorialTag::OnDisable() {
  for (const Ref<Button>& button : _buttons) {
    if (button) button->onClick.Remove({*this, &TutorialTag::OnClick});
  }
}

bool TutorialTag::HasStep(const std::string& step) const {
  return std::ranges::find(_steps, step) != _steps.end();
}

void TutorialTag::Execute(const std::string& operation, const std::string& step) const {
  if (operation.empty() || !HasStep(step)) return;
  if (const auto call = OperationCall::Parse(operation)) call->Run(Owner());
}

}  // namespace quillmoor
