#include "game/play/tutorials/HandTap.h"

#include "engine/ui/Input.h"

namespace quillmoor {

using namespace engine;

COMPONENT(HandTap, Component, disableOnTouch)

void HandTap::Update() {
  if (disableOnTouch && Input::WentDown()) Owner().SetActive(false);
}

Task<> HandTap::Tap() {
  co_await CancelledBy(_cts.Restart());
  constexpr float kRest = 0.5f, kMove = 0.05f;
  Transform().SetLocalScale(_startScale);
  while (true) {
    co_await Seconds(kRest);
    co_await Transform().ScaleTo(0.8f * _startScale, kMove);
    co_await Seconds(kRest);
    co_await Transform().ScaleTo(_startScale, kMove);
  }
}

}  // namespace quillmoor
