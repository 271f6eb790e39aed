#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// Gives something one of a few directions by chance, so that a group does not look alike.
class RandomRotation : public engine::Component {
  WIRED
 protected:
  void Start() override;

 private:
  std::vector<engine::Vector3> rotations;  // degrees
};

}  // namespace quillmoor
