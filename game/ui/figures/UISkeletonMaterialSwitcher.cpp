#include "game/ui/figures/UISkeletonMaterialSwitcher.h"

#include "engine/animation/Figure.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UISkeletonMaterialSwitcher, Component, skeletonGraphic, customMaterial, slotName)

void UISkeletonMaterialSwitcher::Start() {
  const Ref<Figure> figure = skeletonGraphic ? skeletonGraphic : Owner().Find<Figure>();
  if (figure) figure->SetColour(slotName, customMaterial);
}

}  // namespace quillmoor
