#include "game/ui/text/TMP_CurvedText.h"

#include <cmath>

#include "engine/Arithmetic.h"
#include "engine/text/TextLayout.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TMP_CurvedText, TextEffect, isAnimated, vertexCurve, curveScale, curveBoundingBox, animationCurve,
          animDurationInSeconds, offsetDelayInSeconds)

namespace {

int Frames(float seconds, float times = 1) {
  return RoundToEven(seconds / Loop::kPhysicsStep * times);
}

}  // namespace

void TMP_CurvedText::Awake() {
  if (vertexCurve.Keys().empty()) {
    vertexCurve = Curve({{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 0}});
  }
  if (animationCurve.Keys().empty()) {
    animationCurve = Curve({{0, 0}, {0.25f, 2}, {0.5f, 0}, {0.75f, 2}, {1, 1}});
  }
}

void TMP_CurvedText::OnEnable() {
  TextEffect::OnEnable();
  _currentFrame = isAnimated ? 0 : -1;
  if (isAnimated) StartRoutine(Grow());
}

Routine TMP_CurvedText::Grow() {
  for (float elapsed = 0; elapsed < animDurationInSeconds;) {
    elapsed += Clock::DeltaTime();
    const float share = std::min(elapsed / animDurationInSeconds, 1.0f);
    _currentFrame = RoundToEven(share * static_cast<float>(_warplength));
    co_await NextFrame();
  }
  _currentFrame = -1;
}

void TMP_CurvedText::Shape(TextLayout& text) {
  if (text.characters.empty()) return;
  const auto count = static_cast<float>(text.characters.size());
  _warplength = Frames(animDurationInSeconds) + Frames(offsetDelayInSeconds, count);
  const float textLeft = text.characters.front().corners[0].x;
  const float left = curveBoundingBox ? 0 : textLeft;
  const float width = curveBoundingBox ? text.box.x : text.characters.back().corners[2].x - textLeft;
  for (size_t i = 0; i < text.characters.size(); ++i) {
    Warp(text.characters[i], left, std::max(width, 1.0f), ScaleOf(i));
  }
}

float TMP_CurvedText::ScaleOf(size_t character) const {
  if (_currentFrame == -1) return 1;
  const int frame = _currentFrame - Frames(offsetDelayInSeconds, static_cast<float>(character));
  return animationCurve.At(static_cast<float>(frame) /
                           static_cast<float>(std::max(1, Frames(animDurationInSeconds))));
}

void TMP_CurvedText::Warp(TextCharacter& character, float left, float width, float scale) const {
  constexpr float kAhead = 0.0001f;
  const Vector2 foot((character.corners[0].x + character.corners[2].x) / 2, character.baseline);
  const float share = (foot.x - left) / width;
  const float height = vertexCurve.At(share) * curveScale * 10;
  const float next = vertexCurve.At(share + kAhead) * curveScale * 10;
  const float angle = glm::degrees(std::atan2(next - height, kAhead * width));
  Reshape(character.corners, foot,
          [&](Vector2 point) { return Vector2(0, height) + Turned(point * scale, angle); });
}

}  // namespace quillmoor
