#pragma once

#include "engine/Scene.h"
#include "game/data/League.h"

namespace quillmoor {

/// The weekly leagues. Switched off until it is built.
class LeaguesManager {
 public:
  static inline engine::Event<> onNewLeagueInitialized;
  static League GetCurrentLeague() { return League::None; }
};

}  // namespace quillmoor
