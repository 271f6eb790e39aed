#include "game/ui/controls/BadgeTween.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BadgeTween, Component, _text1, _text2)

void BadgeTween::ShowFirst(bool isFirst) {
  _text1->SetActive(isFirst);
  _text2->SetActive(!isFirst);
}

void BadgeTween::Update() {
  constexpr float kTurn = 2;
  _delayInSeconds += Clock::DeltaTime();
  if (_delayInSeconds < kTurn) return;
  _delayInSeconds = 0;
  ShowFirst(!_text1->IsActive());
}

}  // namespace quillmoor
