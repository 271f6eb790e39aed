#pragma once

#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// Prizes with other amounts. Their definitions are shared and never change, so these have their own.
class EventPrizes {
 public:
  static Reward WithCoins(const Reward& prize, int coins);
  /// Where events give trophies, too.
  static Reward WithTrophies(const Reward& prize, int trophies);
};

}  // namespace quillmoor
