#pragma once

#include <vector>

#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// Pays what the player has found in barrels. It happens when the player comes to the menu, and before the
/// next level forgets the last one, so that nothing is lost on the short way from level to level.
class BarrelRewardsPayout {
 public:
  /// What was paid, each kind once, to be shown.
  static std::vector<Reward> Pay();
};

}  // namespace quillmoor
