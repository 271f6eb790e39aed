#pragma once

#include "game/core/PlacementType.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

class LiveOp;

/// Grants the prizes of timed events.
class EventPrizes {
 public:
  /// Grants `prize` and saves it atomically with the event's record, so that it is granted exactly once even
  /// if the game is closed. Call this before you show the prize. Returns `prize`, which may be empty.
  static Reward Grant(LiveOp& event, const Reward& prize, PlacementType placement);

  /// Returns a copy of `prize` whose container, such as a chest, holds `coins` coins. A prize that consists
  /// only of coins keeps its amount.
  static Reward WithCoins(const Reward& prize, int coins);
  /// Returns a copy of `prize` with added trophies; without them if the remote configuration does not let
  /// events grant trophies.
  static Reward WithTrophies(const Reward& prize, int trophies);
};

}  // namespace quillmoor
