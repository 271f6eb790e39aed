#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Keeps its object facing a fixed direction in the world, even if its parent rotates.
class FaceDirection : public engine::Component {
  REFLECTED
 protected:
  void LateUpdate() override;

 private:
  engine::Vector3 direction{0, 0, 1};
};

}  // namespace quillmoor
