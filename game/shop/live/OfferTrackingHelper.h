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

  /// One of the game's own, such as the piggy bank.
  struct OwnOffer {
    std::string name;
    std::string trigger;  // where the player has met it
    int impressions = 0;
    std::string productId;
  };
  static void TrackOwnOffer(const OwnOffer& offer, int step);

  /// To which the publisher counts this player, with a blank after each.
  static std::string Segments();
};

}  // namespace quillmoor
