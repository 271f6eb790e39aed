#pragma once

#include <string>

namespace quillmoor {

class PopupParameters;

/// Offers whose next step opens with the last one. Switched off until it is built.
class EndlessOffersManager {
 public:
  static bool IsOfferActive(const std::string&) { return false; }

  static void UpdateState() {}
  static bool CanShow() { return false; }
  static void OpenPopup(const PopupParameters&) {}
};

}  // namespace quillmoor
