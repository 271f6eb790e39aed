#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Figure;
}

namespace quillmoor {

/// Overrides the colour of one part of a flat `Figure`, once at the start.
class UISkeletonMaterialSwitcher : public engine::Component {
  REFLECTED
 protected:
  void Start() override;

 private:
  engine::Ref<engine::Figure> skeletonGraphic{engine::Optional};  // if null, the figure on this object
  engine::Colour customMaterial{1, 1, 1, 1};
  std::string slotName;
};

}  // namespace quillmoor
