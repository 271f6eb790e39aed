#pragma once

namespace quillmoor {

/// The event that rewards levels won at the first try. Switched off until it is built.
class LOFirstTry {
 public:
  /// The player takes part and has not played for it yet.
  static bool IsWaitingForItsLevel() { return false; }
};

}  // namespace quillmoor
