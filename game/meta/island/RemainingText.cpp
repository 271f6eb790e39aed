#include "game/meta/island/RemainingText.h"

#include <algorithm>

#include "engine/content/Template.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/world/Camera.h"

namespace quillmoor {

using namespace engine;

COMPONENT(RemainingText, Component, textField, moveParent, _caretLeft, _caretRight)

RemainingText& RemainingText::Make() {
  return *Template::Load("islands/remaining-text")->MakeCopy().Find<RemainingText>();
}

void RemainingText::Show(int blocks, Vector3 place, float distance) {
  const Ref<Camera> camera = Camera::Main();
  if (!camera) return;
  textField->SetText(ToText(blocks));
  const Interface& interface = Interface::Current();
  const auto onCanvas = [&](Vector3 world) {
    return (Vector2(camera->Lens().WorldToScreen(world)) - interface.Screen() * 0.5f) / interface.Unit();
  };
  constexpr float kBubble = 130;  // from its caret to its middle
  const bool isRight = onCanvas(place).x < 0;
  const Vector3 edge = place + camera->Transform().Right() * (isRight ? distance : -distance);
  Vector2 middle = onCanvas(edge) + Vector2(isRight ? kBubble : -kBubble, 0);
  // Beside a wide building it would leave the screen.
  const float mostAside = interface.Screen().x / interface.Unit() / 2 - kBubble;
  middle.x = std::clamp(middle.x, -mostAside, mostAside);
  moveParent->Transform().SetLocalPosition({middle, 0});
  _caretLeft->SetActive(isRight);
  _caretRight->SetActive(!isRight);
}

}  // namespace quillmoor
