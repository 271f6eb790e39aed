#pragma once

#include "game/data/rewards/Reward.h"

namespace quillmoor {

struct TreasureIslandInstance;

/// Grants the prizes of a run to the treasure. Each function grants a prize, ends the run and saves both
/// before any animation, so that the player gets the prize exactly once, even if the game is closed.
class TreasureIslandPrizes {
 public:
  /// Grants and returns the player's share of the treasure.
  static Reward GiveFinalReward();
  /// Grants and returns the prize for boarding a ship.
  static Reward GiveEscapeReward();
  /// Returns true if the prize of `run` was granted. If that run is still in progress, the game was closed
  /// before the end of the run was saved.
  static bool IsPaid(const TreasureIslandInstance& run);
};

}  // namespace quillmoor
