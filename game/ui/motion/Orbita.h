#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Moves its object in circles around a point of the screen, faster and faster.
class Orbita : public engine::Component {
  REFLECTED
 protected:
  void Update() override;

 private:
  static constexpr float _RADIUS = 100, _ACCELERATION = 0.2f;
  engine::Vector2 _offset{0};
  float _speed = 2;
};

}  // namespace quillmoor
