#pragma once

#include "engine/Scene.h"
#include "engine/time/DateTime.h"
#include "game/data/League.h"

namespace quillmoor {

/// The weekly leagues. Switched off until it is built.
class LeaguesManager {
 public:
  static inline engine::Event<> onNewLeagueInitialized;
  static League GetCurrentLeague() { return League::None; }

  static bool unlocked() { return false; }
  static int score() { return 0; }
  static int playerRank() { return 0; }
  static engine::DateTime leagueEndTime() { return {}; }
};

}  // namespace quillmoor
