#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Finds the places of things that stand in rows, the first row on top.
class GridPositioning : public engine::Component {
  WIRED
 public:
  /// Of item `count`, the first being 0, among so many; counted from the object's own place.
  engine::Vector3 GetLocalPosition(int count, int totalCount) const;
  /// The same in the world.
  engine::Vector3 GetPosition(int count, int totalCount) const;

 private:
  float spacingX = 1, spacingY = 1;
  int itemsPerRow = 1;
  bool centerX = false, centerY = false;
};

}  // namespace quillmoor
