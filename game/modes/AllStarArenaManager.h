#pragma once

#include <string>

namespace quillmoor {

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
};

}  // namespace quillmoor
