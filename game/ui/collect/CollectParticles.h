#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Marks the particles near a counter that light up when a reward lands there.
class CollectParticles : public engine::Component {
  REFLECTED
 public:
  void LightUp();
};

}  // namespace quillmoor
