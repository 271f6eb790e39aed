#pragma once

namespace zephro::offers {
class Offer;
}

namespace quillmoor {

/// Tells the publisher how far players go with an offer: 1 it waits, 2 it is seen, 3 the purchase begins, 4
/// it ends.
class OfferTrackingHelper {
 public:
  static void TrackOfferFunnel(const zephro::offers::Offer& offer, int step);
};

}  // namespace quillmoor
