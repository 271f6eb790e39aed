#pragma once

namespace quillmoor {

class PopupParameters;

/// A race over several levels to an island. Switched off until it is built.
class TreasureIslandManager {
 public:
  static void Initialise() {}
  static bool IsEventEnabled() { return false; }
  static bool IsEventRunning() { return false; }
  /// In the current race, the player among them.
  static int GetPlayersRemaining() { return 0; }
  static void ProgressionGameWin(bool /*isHardLevel*/) {}
  /// A level of the main road is about to start.
  static void StartNewProgressionGame() {}
  /// The player comes to the menu.
  static void ResetEventEnded(bool /*isFromSetupScene*/) {}
  /// The next level counts for it.
  static bool IsTreasureIslandLevel() { return false; }

  static bool IsEventReadyToStart() { return false; }
  static bool IsIntroPopupShown() { return false; }
  static void ShowIntroPopup(const PopupParameters&) {}
};

}  // namespace quillmoor
