#include "game/ui/controls/OnClickSpecific.h"

#include "game/ui/controls/TemplateCall.h"

namespace quillmoor {

using namespace engine;

COMPONENT(OnClickSpecific, TouchTarget, _onPointerDown, _onPointerUp, _onPointerClick)

void OnClickSpecific::Awake() {
  CallOn(onPointerDown, _onPointerDown, *this);
  CallOn(onPointerUp, _onPointerUp, *this);
  CallOn(onPointerClick, _onPointerClick, *this);
}

void OnClickSpecific::Raise(const Touch& touch, Event<>& event) {
  if (&event == &onPointerDown) _isOwn = Input::BoxAt(touch.place) == Owner().Find<Box>();
  if (_isOwn && !touch.isUsed) event();
}

}  // namespace quillmoor
