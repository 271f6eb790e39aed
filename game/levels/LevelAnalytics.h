#pragma once

namespace quillmoor {

/// What happened in the current level, for analytics. Switched off until it is built.
class LevelAnalytics {
 public:
  static LevelAnalytics& GetCurrentLevelAnalytics() {
    static LevelAnalytics current;
    return current;
  }
  void UseCoins(int) {}
  void UseContinue(bool /*isFree*/) {}
  void UseRetry() {}
  void FinishLevel(bool /*won*/) {}
  void StageFinished(bool /*won*/) {}
};

}  // namespace quillmoor
