#pragma once

#include <vector>

#include "engine/Scene.h"

namespace quillmoor {

/// A block on its way into a building: it climbs beside the walls and drops in from above.
class FlyingBlock : public engine::Component {
  REFLECTED
 public:
  struct Way {
    engine::Vector3 from{0}, to{0};
    float top = 0;  // of the building
  };
  engine::Motion<float> Fly(const Way& way);

 private:
  void ShowAt(float share);

  std::vector<engine::Colour> _colours;
  float _seconds = 1.1f;
  float _sizeAtStart = 0.28f, _sizeAtEnd = 0.3f;
  float _share = 0;
  Way _way;
  engine::Vector3 _drift{0}, _turn{0};
};

}  // namespace quillmoor
