#pragma once

namespace quillmoor {

/// The spin of the winners wheel that the player can buy.
class SuperSpin {
 public:
  static constexpr const char* kProductId = "quillmoor.superspin";

  /// Draws the prize, grants it, and lets the wheel show it. False, and nothing has happened, where there is
  /// no menu to show it in. Whoever calls this saves.
  static bool Pay();
};

}  // namespace quillmoor
