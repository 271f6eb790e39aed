#pragma once

#include <vector>

#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// Pays what the player has found in barrels, as soon as the level is won: the game may end before the menu
/// shows it.
class BarrelRewardsPayout {
 public:
  static void Pay();
  /// What was paid since the last time, each kind once, to be shown.
  static std::vector<Reward> TakePaid();
};

}  // namespace quillmoor
