#pragma once

namespace quillmoor {

/// A piggy bank that fills with each won level. Switched off until it is built.
class PiggyManager {
 public:
  /// The bank shows on the screen of a won level, which fills it.
  static bool IsFilledByLevels() { return false; }
  static int amountPerWin() { return 0; }
  static void AddCoins(int) {}
  static bool IsFull() { return false; }
};

}  // namespace quillmoor
