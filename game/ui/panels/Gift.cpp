#include "game/ui/panels/Gift.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Gift, Component, _animation, _burst)
OPERATIONS(Gift, PlayAnimation, ResetAnimation, Open)

void Gift::PlayAnimation() {
  if (_animation) _animation->Play();
}

void Gift::Open() {
  if (_burst) _burst->SetActive(true);
  onOpen();
}

void Gift::ResetAnimation() {
  if (_burst) _burst->SetActive(false);
  if (_animation) _animation->ShowStart();
}

Task<> Gift::WaitForAnimation() {
  co_await CancelledBy(Life());
  if (!_animation) co_await NextFrame();
  if (_animation) co_await Seconds(_animation->TimeOfFirstCall());
}

}  // namespace quillmoor
