#pragma once

namespace quillmoor {

class PopupParameters;

/// Offers a new player a cheap first pack. Switched off until it is built.
class StarterPackPopup {
 public:
  static bool IsEnabled() { return false; }
  static void Show(const PopupParameters&) {}
};

}  // namespace quillmoor
