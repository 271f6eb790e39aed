#pragma once

#include <vector>

#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// Coins that the player already owns, but that are still in a closed gift or flying. Coin counters leave
/// them out until this object is destroyed.
class PendingCoins {
 public:
  explicit PendingCoins(int coins);
  explicit PendingCoins(const std::vector<Reward>& gift);
  ~PendingCoins() { Keep(0); }
  PendingCoins(const PendingCoins&) = delete;
  PendingCoins& operator=(const PendingCoins&) = delete;

  /// Sets how many coins the counters still leave out.
  void Keep(int coins);
  int Left() const { return _coins; }

  /// Returns the total coins of all `PendingCoins` objects.
  static int Count() { return _all; }

 private:
  int _coins = 0;
  static inline int _all = 0;
};

}  // namespace quillmoor
