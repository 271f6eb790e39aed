#pragma once

#include "engine/animation/Curve.h"
#include "engine/ui/PictureView.h"

namespace quillmoor {

/// An image that bends into a trail behind its own movement, such as a comet's tail.
class UITrailRenderer : public engine::PictureView {
  REFLECTED
 public:
  void Paint(engine::Brush& brush, engine::Rect area) override;

 protected:
  void OnEnable() override;
  void Update() override;

 private:
  engine::Vector2 _displacement{0};
  engine::Vector3 _oldPosition{0};
  engine::Curve _curve{{{0, 1}, {1, 1}}};  // width of the image, from its top at 0 to its bottom at 1
  int _subdivisions = 1;
  float _stretch = 0.1f;
};

}  // namespace quillmoor
