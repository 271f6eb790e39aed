#include "game/ui/controls/OnClickSpecific.h"

namespace quillmoor {

using namespace engine;

COMPONENT(OnClickSpecific, TouchTarget)

void OnClickSpecific::Tell(const Touch& touch, Event<>& event) {
  if (&event == &onPointerDown) _isOwn = Input::BoxAt(touch.place) == Owner().Find<Box>();
  if (_isOwn && !touch.isUsed) event();
}

}  // namespace quillmoor
