#pragma once

namespace quillmoor {

/// Explains a booster that is unlimited for a while. Switched off until it is built.
class UnlimitedBoosterFTUEPopup {
 public:
  /// One runs, and the player has not seen this yet.
  static bool CanShow() { return false; }
};

}  // namespace quillmoor
