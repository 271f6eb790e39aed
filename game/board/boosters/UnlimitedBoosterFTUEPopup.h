#pragma once

#include "game/ui/Popup.h"

namespace quillmoor {

/// Explains, once, a booster that is unlimited for a while.
class UnlimitedBoosterFTUEPopup : public Popup {
  WIRED
 public:
  static bool CanShow() { return NeedsConversion(); }
  /// One runs, and the player has not seen this yet.
  static bool NeedsConversion();

  using Popup::Hide;
  void TryShow(const PopupParameters& parameters) override;
  void Hide() override;
};

}  // namespace quillmoor
