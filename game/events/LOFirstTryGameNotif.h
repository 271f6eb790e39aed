#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Shows at a level's start what it is worth at the first try. Switched off until it is built.
class LOFirstTryGameNotif {
 public:
  static engine::Task<> InitAsync() { co_return; }
};

}  // namespace quillmoor
