#pragma once

namespace quillmoor {

/// After some lost tries, stars with rewards fall onto a level's barrels. Switched off until it is built.
class LuckyAttemptController {
 public:
  /// A level is about to start.
  static void IncrementAttempts() {}
  static bool shouldStartLuckyAttempt() { return false; }
  static bool isLuckyAttemptActive() { return false; }
  static void LevelFinish(bool /*won*/) {}
};

}  // namespace quillmoor
