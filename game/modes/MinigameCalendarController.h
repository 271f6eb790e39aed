#pragma once

namespace quillmoor {

/// A bus level for each day of the month. Switched off until it is built.
class MinigameCalendarController {
 public:
  /// The player can play one today.
  static bool IsAvailable() { return false; }
  /// Each day of the year has its own.
  static int GetNextLevelIndex() { return 0; }
};

}  // namespace quillmoor
