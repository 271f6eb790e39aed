#pragma once

#include "game/data/League.h"

namespace quillmoor {

/// The weekly leagues. Switched off until it is built.
class LeaguesManager {
 public:
  static League GetCurrentLeague() { return League::None; }
};

}  // namespace quillmoor
