#pragma once

namespace quillmoor {

/// Finds out how much advertising suits the player. Switched off until it is built.
class CPMManager {
 public:
  static void Initialize() {}
};

}  // namespace quillmoor
