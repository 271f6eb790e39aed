#include "game/ui/panels/Gift.h"

#include "engine/sound/SoundDevice.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Gift, Component, _animation, _burst, _openSound)
OPERATIONS(Gift, PlayAnimation, ResetAnimation, Open)

void Gift::PlayAnimation() {
  if (_animation) _animation->Play();
}

void Gift::Open() {
  if (_burst) _burst->SetActive(true);
  SoundDevice::Current()->Play(_openSound);
  onOpen();
}

void Gift::ResetAnimation() {
  if (_burst) _burst->SetActive(false);
  if (_animation) _animation->ShowStart();
}

Task<> Gift::WaitForAnimation() {
  if (!_animation) co_await NextFrame();
  if (_animation) co_await Seconds(_animation->TimeOfFirstCall());
}

}  // namespace quillmoor
