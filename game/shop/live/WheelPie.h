#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine
namespace zephro::offers {
class Reward;
}

namespace quillmoor {

/// One slice of a prize wheel that the publisher offers.
class WheelPie : public engine::Component {
  REFLECTED
 public:
  /// Places the slice, with its prize in the middle. `angle` is in degrees; `fillAmount` is the fraction of
  /// the wheel (0 to 1).
  void Setup(float angle, const zephro::offers::Reward& reward, float fillAmount, engine::Colour color);

 private:
  engine::Ref<engine::Label> labelTXT;
  engine::Ref<engine::PictureView> image, icon;
  engine::Ref<engine::SceneObject> contentPivot;
};

}  // namespace quillmoor
