#pragma once

#include <climits>

namespace quillmoor {

/// Finds out how much advertising suits the player. Switched off until it is built.
class CPMManager {
 public:
  static void Initialize() {}
  /// Ads between levels come from these levels on, counted from 0.
  static int minLevelWinFS() { return INT_MAX; }
  static int minLevelLoseFS() { return INT_MAX; }
  /// Who earns the game enough in other ways is offered no videos, and maybe no ads between levels.
  static bool IsNoRVsPremium() { return false; }
  static bool IsNoRVsFSRemoved() { return false; }
};

}  // namespace quillmoor
