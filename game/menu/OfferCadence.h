#pragma once

namespace quillmoor {

/// Decides how often the menu offers something for sale by itself.
class OfferCadence {
 public:
  /// Once at each of the levels that the publisher names. Tell `ShowStarterPack` when it is shown.
  static bool CanShowStarterPack();
  static void ShowStarterPack();
  /// Every few levels while the boosters are on sale, and once more shortly before the sale ends.
  static bool AllowBoosterPopupToShow();
};

}  // namespace quillmoor
