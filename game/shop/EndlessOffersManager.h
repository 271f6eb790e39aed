#pragma once

#include <string>

namespace quillmoor {

/// Offers whose next step opens with the last one. Switched off until it is built.
class EndlessOffersManager {
 public:
  static bool IsOfferActive(const std::string&) { return false; }
};

}  // namespace quillmoor
