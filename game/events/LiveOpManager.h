#pragma once

namespace quillmoor {

/// Reads the calendar of the timed events and keeps them running. Switched off until it is built.
class LiveOpManager {
 public:
  static void Load() {}
  /// The player comes to the menu: events catch up, and a level that was left unfinished is lost.
  static void SimulateTimeAway() {}
};

}  // namespace quillmoor
