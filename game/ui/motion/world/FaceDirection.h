#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Keeps its object turned to one side of the world, whatever carries it.
class FaceDirection : public engine::Component {
  REFLECTED
 protected:
  void LateUpdate() override;

 private:
  engine::Vector3 direction{0, 0, 1};
};

}  // namespace quillmoor
