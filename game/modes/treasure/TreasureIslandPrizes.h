#pragma once

#include "game/data/rewards/Reward.h"

namespace quillmoor {

struct TreasureIslandInstance;

/// What a run to the treasure pays. Each prize is paid, ends the run and is saved in one go, before anything
/// shows; wherever the game is ended, the player has it once.
class TreasureIslandPrizes {
 public:
  /// The player's share of the treasure.
  static Reward GiveFinalReward();
  /// What a ship brings who goes on board.
  static Reward GiveEscapeReward();
  /// The game was ended after the prize had reached the player's records and before the run could be saved.
  static bool IsPaid(const TreasureIslandInstance& run);
};

}  // namespace quillmoor
