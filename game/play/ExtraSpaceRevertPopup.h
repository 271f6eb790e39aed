#pragma once

namespace quillmoor {

/// Explains to players of old that the booster for more space works differently now. Switched off until it is
/// built.
class ExtraSpaceRevertPopup {
 public:
  static bool CanShow() { return false; }
};

}  // namespace quillmoor
