#pragma once

#include <vector>

#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// Coins that are the player's already, but still lie in a closed gift or fly. No counter shows them as long
/// as this stands; then all count them.
class WrappedCoins {
 public:
  explicit WrappedCoins(int coins);
  explicit WrappedCoins(const std::vector<Reward>& gift);
  ~WrappedCoins() { Keep(0); }
  WrappedCoins(const WrappedCoins&) = delete;
  WrappedCoins& operator=(const WrappedCoins&) = delete;

  /// So many are still in there; the others have arrived.
  void Keep(int coins);
  int Left() const { return _coins; }

  /// In all gifts together.
  static int Count() { return _all; }

 private:
  int _coins = 0;
  static inline int _all = 0;
};

}  // namespace quillmoor
