#include "game/ui/controls/MouseAreaListener.h"

namespace quillmoor {

using namespace engine;

COMPONENT(MouseAreaListener, TouchTarget)

MouseAreaListener::MouseEventData MouseAreaListener::At(const Touch& touch) const {
  const Ref<Box> box = Owner().Find<Box>();
  const Rect area = box->Area();
  const Vector2 size = glm::max(area.Size(), Vector2(1));
  return {(box->ToLocal(touch.place) - area.min) / size, touch.button};
}

void MouseAreaListener::RemoveAllListeners() {
  for (MouseEvent* event :
       {&OnMouseDown, &OnMouseUp, &OnMouseEnter, &OnMouseLeave, &OnMouseClick, &OnMouseMove})
    event->Clear();
}

}  // namespace quillmoor
