#pragma once

#include "game/events/LiveOp.h"

namespace quillmoor {

/// A race for the longest row of won levels. Switched off until it is built.
class LOStreakRace : public LiveOp {
 public:
  /// What the last loss has ended.
  int recentlyLostStreak = 0;
};

}  // namespace quillmoor
