#pragma once

#include "game/events/LiveOp.h"

namespace quillmoor {

/// A race of players who win level after level. Switched off until it is built.
class LOBombRace : public LiveOp {
 public:
  /// What the last loss has ended.
  int recentlyLostWinStreak = 0;
  void MultiplyReward(float) {}
};

}  // namespace quillmoor
