#pragma once

namespace quillmoor {

/// Leads the player to where a link from outside points. Switched off until it is built.
class DeeplinkManager {
 public:
  static bool CanDeeplink() { return false; }
  static void MainMenuDeeplink() {}
};

}  // namespace quillmoor
