#pragma once

#include <string>

namespace quillmoor {

class PopupParameters;

/// A tournament with levels of its own. Switched off until it is built.
class AllStarArenaManager {
 public:
  static void Initialise() {}
  static bool IsEventEnabled() { return false; }
  static constexpr int levelIndex = 0;
  /// So many levels were passed over because the player had not met what is in them.
  static int levelIndexOffset() { return 0; }
  static void SetLevelIndexOffset(int) {}
  /// The list of its levels.
  static std::string GetProgressionName() { return "AllStarArenaSet1"; }

  // Where the running tournament stands.
  static bool IsEventRunning() { return false; }
  /// One of its own levels was won, or one of the main road.
  static void OnCompleteLevel(bool /*isAllStarLevel*/, bool /*isHardLevel*/) {}
  static int starsToCollect() { return 0; }
  static void MultipliedStarsCollected(float) {}
  static int currencyTicketsEarnPerLevel() { return 0; }
  static bool IsEventFinished() { return false; }
  static bool IsEventEnding() { return false; }
  static bool IsGrindTimeOver() { return false; }
  static bool IsEventReadyToUnlock() { return false; }
  static bool IsGrindingIntroShown() { return false; }
  static void ShowEndPopup(const PopupParameters&) {}
  static void ShowGrindingIntroPopup(const PopupParameters&) {}
  static void ShowRunningIntroPopup(const PopupParameters&) {}
};

}  // namespace quillmoor
