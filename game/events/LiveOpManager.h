#pragma once

#include <memory>
#include <vector>

#include "game/events/LiveOp.h"

namespace quillmoor {

/// Reads the calendar of the timed events and keeps them running. Switched off until it is built.
class LiveOpManager {
 public:
  static void Load() {}
  static std::vector<std::shared_ptr<LiveOp>> liveOps() { return {}; }
};

}  // namespace quillmoor
