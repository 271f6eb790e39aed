#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class Figure;
}

namespace quillmoor {

/// Gives one part of a flat figure a colour of its own, once, over what its skin says.
class UISkeletonMaterialSwitcher : public engine::Component {
  REFLECTED
 protected:
  void Start() override;

 private:
  engine::Ref<engine::Figure> skeletonGraphic{engine::Optional};  // else the one on this object
  engine::Colour customMaterial{1, 1, 1, 1};
  std::string slotName;
};

}  // namespace quillmoor
