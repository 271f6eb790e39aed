#pragma once

#include <optional>

#include "engine/Scene.h"

namespace quillmoor {

/// Moves its object back and forth, or rotates it endlessly.
class MoveTransform : public engine::Component {
  REFLECTED
 public:
  enum class MoveType : uint8_t { SideToSide, Rotate };

  bool moving = true;

 protected:
  void PhysicsUpdate() override;

 private:
  void MoveTo(engine::Vector3 place);

  MoveType moveType = MoveType::SideToSide;
  float rotateSpeed = 90;                        // degrees a second
  engine::Vector3 sideToSideDirection{0, 0, 0};  // as far as it swings to each side
  float sideToSideSpeed = 1;                     // radians of the swing a second
  bool useLocalPosition = true;
  std::optional<engine::Vector3> _startPos;
  float _sideToSideOffset = 0;
};

}  // namespace quillmoor
