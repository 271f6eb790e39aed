#pragma once

namespace quillmoor {

/// The strip of advertising at the bottom of a level. Switched off until it is built.
class BannerController {
 public:
  static void ReadyToShow() {}
  /// After so many seconds.
  static void Show(float /*delay*/) {}
  static void Hide() {}
  /// Something else has the player's attention.
  static void PauseBannerShow() {}
  static void UnpauseBannerShow() {}
};

}  // namespace quillmoor
