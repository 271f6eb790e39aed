#pragma once

namespace quillmoor {

/// The event in which the player digs for gems. Switched off until it is built.
class GemHunt {
 public:
  static bool IsActive() { return false; }
};

}  // namespace quillmoor
