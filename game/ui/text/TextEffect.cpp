#include "game/ui/text/TextEffect.h"

#include <cmath>

#include "engine/ui/Label.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TextEffect, Component, _text)

namespace {
std::vector<Ref<TextEffect>> running;
}

void TextEffect::OnEnable() {
  if (!_text) _text = Owner().Find<Label>();
  if (!_text) return;
  std::erase_if(running, [](const Ref<TextEffect>& effect) { return !effect; });
  running.emplace_back(*this);
  const Label* label = _text.Get();
  _text->onBeforeDraw = [label](TextLayout& text) {
    for (const Ref<TextEffect>& effect : running) {
      if (effect && effect->_text.Get() == label) effect->Shape(text);
    }
  };
}

void TextEffect::OnDisable() {
  std::erase(running, Ref<TextEffect>(*this));
}

Vector2 TextEffect::Turned(Vector2 point, float degrees) {
  const float sine = std::sin(glm::radians(degrees)), cosine = std::cos(glm::radians(degrees));
  return {point.x * cosine - point.y * sine, point.x * sine + point.y * cosine};
}

}  // namespace quillmoor
