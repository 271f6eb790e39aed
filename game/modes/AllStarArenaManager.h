#pragma once

#include <string>

namespace quillmoor {

/// A tournament with levels of its own. Switched off until it is built.
class AllStarArenaManager {
 public:
  static void Initialise() {}
  static bool IsEventEnabled() { return false; }
  static constexpr int levelIndex = 0;
  /// What one play of its levels costs.
  static void ConsumeCurrencyTickets() {}
  /// So many levels were passed over because the player had not met what is in them.
  static int levelIndexOffset() { return 0; }
  static void SetLevelIndexOffset(int) {}
  /// The list of its levels.
  static std::string GetProgressionName() { return "AllStarArenaSet1"; }

  // Where the running tournament stands.
  static bool IsEventRunning() { return false; }
  static void MultipliedStarsCollected(float) {}
  static int currencyTicketsEarnPerLevel() { return 0; }
};

}  // namespace quillmoor
