#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// After some lost tries, stars with rewards fall onto a level's barrels. Switched off until it is built; its
/// part in the level works.
class LuckyAttemptController {
 public:
  /// For tests and pictures of the level.
  static inline bool isSwitchedOn = false;

  static bool shouldStartLuckyAttempt() { return isSwitchedOn; }
  static bool isLuckyAttemptActive() { return isSwitchedOn; }
  /// Its stars are about to be shown.
  static void LuckyAttemptStarted() {}

  /// The board of this stage stands. Without barrels its rewards are paid at once.
  static void PutRewardsOnBarrels(int stageIndex);
  /// Seconds; 0 for a stage without its barrels.
  static float GetTotalStarsFallTime(int stageIndex);
  static engine::Task<> ShowLuckyAttemptStarsToBarrels(int stageIndex);
};

}  // namespace quillmoor
