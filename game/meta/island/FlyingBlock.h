#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// A block that flies into a building: it climbs beside the walls and drops in from above.
class FlyingBlock : public engine::Component {
  REFLECTED
 public:
  struct Path {
    engine::Vector3 from{0}, to{0};
    float top = 0;  // of the building
  };
  engine::Motion<float> Fly(const Path& path);

 private:
  void ShowAt(float share);

  std::vector<engine::Colour> _colours;
  float _seconds = 1.1f;
  float _sizeAtStart = 0.28f, _sizeAtEnd = 0.3f;
  float _share = 0;
  Path _path;
  engine::Vector3 _drift{0}, _turn{0};
};

}  // namespace quillmoor
