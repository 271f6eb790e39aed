#include "game/ui/motion/world/FloatingText.h"

#include "engine/ui/Label.h"
#include "engine/world/WorldLabel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(FloatingText, Component, text, scaleCurve)

void FloatingText::Show(std::string shown, Vector3 scale, Colour color, Colour outlineColor, Vector3 moveTo,
                        float duration) {
  constexpr float kMoving = 0.8f;  // fraction of the duration; then the text stands still
  const Ref<WorldLabel> world = text ? text : Owner().Find<WorldLabel>();
  world->SetText(std::move(shown));
  Label& label = world->TheLabel();
  Label::Changes look = label.Own();
  look.colour = color;
  look.outlineColour = outlineColor;
  label.Change(std::move(look));
  _scale = scale;
  _duration = duration;
  _start = Clock::Now();
  Transform().MoveTo(moveTo, kMoving * duration).Ease(Ease::InSine).Play();
}

void FloatingText::Update() {
  if (_start < 0) return;
  const auto elapsed = static_cast<float>(Clock::Now() - _start);
  if (elapsed > _duration || _duration <= 0) return Destroy(Owner());
  Transform().SetLocalScale(_scale * scaleCurve.At(elapsed / _duration));
}

}  // namespace quillmoor
