#pragma once

namespace quillmoor {

/// Offers the game without advertising around an ad between two levels. Switched off until it is built.
class NoAdsAfterFsController {
 public:
  /// The last ad that was asked for between two levels came.
  static inline bool fsWasShown = false;
};

}  // namespace quillmoor
