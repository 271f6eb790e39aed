#pragma once

namespace quillmoor {

class PopupParameters;

/// Offers the game without advertising around an ad between two levels. Switched off until it is built.
class NoAdsAfterFsController {
 public:
  /// The last ad that was asked for between two levels came.
  static inline bool fsWasShown = false;
  static bool ShouldShowNoAdsBeforeFs() { return false; }
  static bool ShouldShowNoAdsAfterFs() { return false; }
  static void Show(const PopupParameters&) {}
};

}  // namespace quillmoor
