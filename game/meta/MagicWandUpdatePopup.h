#pragma once

namespace quillmoor {

/// Turns the wins of an old wand into those of the new one. Switched off until it is built.
class MagicWandUpdatePopup {
 public:
  static bool CanShow() { return false; }
};

}  // namespace quillmoor
