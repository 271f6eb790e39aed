#pragma once

#include <string>

namespace zephro::offers {
class Offer;
}

namespace quillmoor {

/// Tells the publisher how far players go with an offer: 1 it waits, 2 it is seen, 3 the purchase begins, 4
/// it ends.
class OfferTrackingHelper {
 public:
  /// One of the publisher's.
  static void TrackOfferFunnel(const zephro::offers::Offer& offer, int step);
  /// Those of a lost level, by what they sell.
  static void TrackHardEGPOffer(const std::string& productId, int step);
  static void TrackTimedEGPOffer(const std::string& productId, int step);
};

}  // namespace quillmoor
