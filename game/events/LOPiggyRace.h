#pragma once

#include "game/events/LiveOp.h"

namespace quillmoor {

/// A race in which won levels in a row fill a piggy. Switched off until it is built.
class LOPiggyRace : public LiveOp {
 public:
  /// What the last loss has ended.
  int recentlyLostStreak = 0;
  void ReportMultipliedRewards(float) {}
};

}  // namespace quillmoor
