#pragma once

#include <string>

#include "engine/Scene.h"

namespace engine {
class LookPainter;
}

namespace quillmoor {

/// One of several options: raised while it is unselected, pressed in and coloured while it is selected.
class ToggleButton : public engine::Component {
  REFLECTED
 public:
  void Select();
  void Unselect();

 private:
  engine::Ref<engine::SceneObject> bevel{engine::Optional}, inner{engine::Optional},
      gradientMask{engine::Optional};
  engine::Ref<engine::LookPainter> buttonImage;
  std::string selectedColor = "yellow", unselectedColor = "blue";  // looks of the theme
  engine::Vector3 selectedScale{1};
};

}  // namespace quillmoor
