#pragma once

#include "game/events/LiveOp.h"

namespace quillmoor {

/// The event that rewards levels won at the first try. Switched off until it is built.
class LOFirstTry : public LiveOp {
 public:
  /// The player takes part and has not played for it yet.
  static bool IsWaitingForItsLevel() { return false; }
  int pointsPerLevel = 0;
  /// What the last loss has ended.
  int recentlyLostMultiplier = 0, recentlyLostWinStreak = 0;
};

}  // namespace quillmoor
