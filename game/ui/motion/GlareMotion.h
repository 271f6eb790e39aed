#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Moves a gleam across a button or image again and again.
class GlareMotion : public engine::Component {
  REFLECTED
 public:
  void Glare();

 protected:
  void Start() override;

 private:
  bool _autoPlay = false;
  engine::Vector2 _fromAnchoredPosition{0}, _toAnchoredPosition{0};  // relative to its place in the layout
  float _passDuration = 1;
  float _passDelay = 1;
  int _loops = -1;
  engine::Ease _ease = engine::Ease::Linear;
  engine::MotionHandle _motionHandle;
};

}  // namespace quillmoor
