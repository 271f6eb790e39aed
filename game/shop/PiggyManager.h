#pragma once

namespace quillmoor {

class PopupParameters;

/// A piggy bank that fills with each won level. Switched off until it is built.
class PiggyManager {
 public:
  static void Initialize() {}

  static bool CanShowPiggy() { return false; }
  static void ShowPiggyPanel(const PopupParameters&) {}
};

}  // namespace quillmoor
