#pragma once

namespace quillmoor {

class PopupParameters;

/// A piggy bank that fills with each won level. Switched off until it is built.
class PiggyManager {
 public:
  static void Initialize() {}

  /// The bank shows on the screen of a won level, which fills it.
  static bool IsFilledByLevels() { return false; }
  static int amountPerWin() { return 0; }
  static void AddCoins(int) {}
  static bool IsFull() { return false; }

  static bool CanShowPiggy() { return false; }
  static void ShowPiggyPanel(const PopupParameters&) {}
};

}  // namespace quillmoor
