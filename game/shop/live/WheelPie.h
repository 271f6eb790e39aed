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
  WIRED
 public:
  /// Its prize stands in the middle of the angle, in degrees; `fillAmount` is its share of the wheel.
  void Setup(float angle, const zephro::offers::Reward& reward, float fillAmount, engine::Colour color);

 private:
  engine::Ref<engine::Label> labelTXT;
  engine::Ref<engine::PictureView> image, icon;
  engine::Ref<engine::SceneObject> contentPivot;
};

}  // namespace quillmoor
