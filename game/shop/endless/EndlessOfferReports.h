#pragma once

#include <string>

#include "game/data/config/shop/EndlessOffersRemoteConfig.h"
#include "game/shop/endless/SpecialSaleItemInfo.h"

namespace quillmoor {

/// Tells the publisher how players walk through an endless offer.
class EndlessOfferReports {
 public:
  /// It has opened; `source` says by whom.
  static void TrackShown(const EndlessOffersRemoteConfig& offer, const std::string& source);
  /// The player wants to pay for a step.
  static void TrackStart(const EndlessOffersRemoteConfig& offer, const SpecialSaleItemInfo& step);
  /// Call it before the player moves on.
  static void TrackTaken(const EndlessOffersRemoteConfig& offer, const SpecialSaleItemInfo& step);
};

}  // namespace quillmoor
