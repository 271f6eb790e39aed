#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class ActiveObjective;

/// A mission's picture on its way to the missions.
class MissionCellFly : public engine::Component {
  WIRED
 public:
  void Setup(const ActiveObjective& objective);
};

}  // namespace quillmoor
