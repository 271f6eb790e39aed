#pragma once

namespace quillmoor {

/// A race over several levels to an island. Switched off until it is built.
class TreasureIslandManager {
 public:
  static void Initialise() {}
  static bool IsEventEnabled() { return false; }
  static bool IsEventRunning() { return false; }
  /// In the current race, the player among them.
  static int GetPlayersRemaining() { return 0; }
  /// The next level counts for it.
  static bool IsTreasureIslandLevel() { return false; }
};

}  // namespace quillmoor
