#pragma once

#include <vector>

#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// Coins that are the player's already, but lie in a gift that is still closed. No counter shows them as long
/// as this stands; then all count them, unless they fly.
class WrappedCoins {
 public:
  explicit WrappedCoins(const std::vector<Reward>& gift);
  ~WrappedCoins();
  WrappedCoins(const WrappedCoins&) = delete;
  WrappedCoins& operator=(const WrappedCoins&) = delete;

  /// In all gifts together.
  static int Count() { return _all; }

 private:
  int _coins = 0;
  static inline int _all = 0;
};

}  // namespace quillmoor
