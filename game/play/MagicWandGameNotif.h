#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// Flies a wand over the level that hands out what a row of wins has earned. Switched off until it is built.
class MagicWandGameNotif {
 public:
  static engine::Task<> ShowMagicWand(int /*stage*/) { co_return; }
};

}  // namespace quillmoor
