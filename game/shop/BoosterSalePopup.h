#pragma once

namespace quillmoor {

class PopupParameters;

/// Tells of boosters that cost less for some hours. Switched off until it is built.
class BoosterSalePopup {
 public:
  static bool IsEnabled() { return false; }
  static void Show(const PopupParameters&) {}
};

}  // namespace quillmoor
