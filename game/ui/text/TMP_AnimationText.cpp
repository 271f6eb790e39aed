#include "game/ui/text/TMP_AnimationText.h"

#include <cmath>

#include "engine/text/TextLayout.h"

namespace quillmoor {

using namespace engine;

COMPONENT(TMP_AnimationText, TextEffect, _loopTime, _PushTime, _PushForce, _DelayBetweenCharacters,
          _DampingRatio, _Frequency)

void TMP_AnimationText::Start() {
  _start = Clock::Now();
  _isRunning = true;
}

void TMP_AnimationText::OnDisable() {
  TextEffect::OnDisable();
  _isRunning = false;
}

void TMP_AnimationText::Shape(TextLayout& text) {
  if (!_isRunning) return;
  const Swings swings{static_cast<float>(_Frequency), _DampingRatio};
  auto since = static_cast<float>(Clock::Now() - _start);
  for (TextCharacter& character : text.characters) {
    if (since < 0) return;  // this character and the following ones have not started yet
    const float share = std::fmod(since, std::max(_loopTime, _PushTime)) / _PushTime;
    const float height = _PushForce * SwingAt(swings, Eased(Ease::OutSine, share));
    for (Vector2& corner : character.corners) corner.y += height;
    since -= _DelayBetweenCharacters;
  }
}

}  // namespace quillmoor
