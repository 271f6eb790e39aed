#pragma once

#include "engine/Scene.h"

namespace quillmoor {

class ActiveObjective;

/// A mission's cell on its way over the screen. Switched off until it is built.
class MissionCellFly : public engine::Component {
  WIRED
 public:
  void Setup(const ActiveObjective&) {}
};

}  // namespace quillmoor
