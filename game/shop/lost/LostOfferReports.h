#pragma once

#include <string>

namespace quillmoor {

/// Tells the publisher how far players go with the offers of a lost level: 1 it is due, 2 it is seen, 3 the
/// purchase begins, 4 it is paid.
class LostOfferReports {
 public:
  static void TrackHardEGPOffer(const std::string& productId, int step);
  static void TrackTimedEGPOffer(const std::string& productId, int step);
};

}  // namespace quillmoor
