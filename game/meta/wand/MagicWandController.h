#pragma once

namespace quillmoor {

enum class MagicWandRewardType : int;

/// Levels won in a row earn a wand that helps in the next one. Switched off until it is built.
class MagicWandController {
 public:
  static int winsTotal() { return winsInARow; }
  /// Nothing counts them yet.
  static inline int winsInARow = 0;
  static bool HasActiveMagicWand();
  static int GetStageIndex() { return 0; }
  /// How often it has helped.
  static int GetWandUsedCount() { return 0; }
  /// In normal levels.
  static bool CanShowMagicWand();
  /// The row of wins is long enough for this help.
  static bool IsRewardActivated(MagicWandRewardType type);
  static bool CanShowMagicWandSlider() { return false; }
  /// The row of wins comes in over a result screen and tells what the level has done to it.
  static void ShowSlider(bool /*won*/) {}
};

}  // namespace quillmoor
