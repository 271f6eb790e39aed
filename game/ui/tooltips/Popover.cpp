#include "game/ui/tooltips/Popover.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "game/ui/panels/MoveInOutUI.h"

namespace quillmoor {

using namespace engine;

COMPONENT(Popover, Component, _direction, lblText, moveInOut, animation, caretTopLeft, caretTopRight,
          caretBottom)

void Popover::SetDirection(CaretDirection direction) {
  _direction = direction;
  if (caretTopLeft) caretTopLeft->SetActive(direction == CaretDirection::TopLeft);
  if (caretTopRight) caretTopRight->SetActive(direction == CaretDirection::TopRight);
  if (caretBottom) caretBottom->SetActive(direction == CaretDirection::Bottom);
}

void Popover::Show() {
  moveInOut->Show();
  Owner().SetActive(true);
}

void Popover::Hide() {
  if (Owner().IsActive()) moveInOut->HideAndDisable();
}

void Popover::SetAnimating(bool animating) {
  if (!animation || animating == animation->IsPlaying()) return;
  animating ? animation->Play() : animation->Stop();
}

}  // namespace quillmoor
