#pragma once

#include "engine/animation/Curve.h"
#include "engine/ui/PictureView.h"

namespace quillmoor {

/// A picture that bends into a trail behind its own way, such as a comet's tail.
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
  engine::Curve _curve{{{0, 1}, {1, 1}}};  // how broad it is from its top, 0, to its bottom, 1
  int _subdivisions = 1;
  float _stretch = 0.1f;
};

}  // namespace quillmoor
