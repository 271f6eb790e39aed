#pragma once

namespace quillmoor {

/// Opens the leaderboards from the menu. Switched off until it is built.
class LeaderboardViewToggle {
 public:
  static bool IsEnabled() { return false; }
  static void Show() {}
  static void Hide() {}
};

}  // namespace quillmoor
