#pragma once

namespace quillmoor {

/// Decides when the balloons of the day may be played. Switched off until it is built.
class DailyBonusManager {
 public:
  static bool IsActive() { return false; }
};

}  // namespace quillmoor
