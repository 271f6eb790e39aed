#pragma once

namespace quillmoor {

/// The window that shows the player's lives and gives new ones. Switched off until it is built.
class LivesUIController {
 public:
  static void OpenWindow() {}
};

}  // namespace quillmoor
