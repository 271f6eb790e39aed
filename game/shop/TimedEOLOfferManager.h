#pragma once

#include <optional>
#include <string>

#include "game/data/records/SalesData.h"

namespace quillmoor {

/// Offers that stand for a minute after a lost level. Switched off until it is built.
class TimedEOLOfferManager {
 public:
  /// What the publisher sells under this id of the store; none while there is no such offer.
  static std::optional<Sale> FindSale(const std::string& /*productId*/) { return {}; }
};

}  // namespace quillmoor
