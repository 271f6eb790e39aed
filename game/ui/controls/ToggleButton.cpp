#include "game/ui/controls/ToggleButton.h"

#include "engine/ui/LookPainter.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ToggleButton, Component, bevel, inner, gradientMask, buttonImage, selectedColor, unselectedColor,
          selectedScale)
OPERATIONS(ToggleButton, Select, Unselect)

void ToggleButton::Select() {
  if (inner) inner->Transform().SetLocalScale(selectedScale);
  if (bevel) bevel->SetActive(false);
  buttonImage->SetLook(selectedColor);
  if (gradientMask) gradientMask->SetActive(true);
}

void ToggleButton::Unselect() {
  if (inner) inner->Transform().SetLocalScale(1);
  if (bevel) bevel->SetActive(true);
  buttonImage->SetLook(unselectedColor);
  if (gradientMask) gradientMask->SetActive(false);
}

}  // namespace quillmoor
