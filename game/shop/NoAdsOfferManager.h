#pragma once

namespace quillmoor {

class PopupParameters;

/// Offers the game without advertising. Switched off until it is built.
class NoAdsOfferManager {
 public:
  static bool IsEnabled() { return false; }
  static void TrackOfferFunnel(int /*step*/) {}
  static bool IsShowPopupOnMainMenuOpening() { return false; }
  static void Show(const PopupParameters&) {}
};

}  // namespace quillmoor
