#pragma once

#include <string>

#include "game/data/BoosterType.h"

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

  void BoosterUsed(BoosterType) {}
  void BoosterOnSale(BoosterType) {}
  // For a video.
  void BoosterRvOffered(BoosterType) {}
  void BoosterRvUsed(BoosterType) {}

  // One more slot in the tray.
  void PurchasableTrayUsed() {}
  void PurchasableTrayRvOffered() {}
  void PurchasableTrayRvUsed() {}

  // A full tray, in the variant without an offer to continue.
  void OutOfSpaceShown() {}
  void NoEGPEndGameClickedAnalytics() {}
  /// The player goes on from a page that told what would be lost.
  void NoEGPReturnToGameAnalytics(const std::string& /*step*/, const std::string& /*lossAversion*/) {}
  void NoEGPLevelQuitAnalytics(bool /*tryAgain*/) {}
};

}  // namespace quillmoor
