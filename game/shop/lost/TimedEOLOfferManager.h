#pragma once

#include <optional>
#include <string>

#include "game/core/EGameFlowState.h"
#include "game/data/config/shop/TimedEOLOfferRemoteConfig.h"
#include "game/data/records/SalesData.h"

namespace quillmoor {

/// Offers that stand for a minute after a lost level: for players who lose often and cannot pay to go on.
class TimedEOLOfferManager {
 public:
  using Offer = TimedEOLOfferRemoteConfig;

  static bool IsEnabled();
  // Losses are counted for each mode, until one of these offers was shown there. Wins change nothing.
  static void ReportLoss(EGameFlowState gameState);
  static void ResetLoss(EGameFlowState gameState);
  /// The one for a level that was just lost, where it costs so many coins to go on; null when none is due.
  static const Offer* TryGetOfferReward(EGameFlowState gameState, int continueCost);

  static Sale SaleOf(const Offer& offer);
  /// What the publisher sells under this id of the store; none while there is no such offer.
  static std::optional<Sale> FindSale(const std::string& productId);
};

}  // namespace quillmoor
