#pragma once

#include <optional>
#include <string>

#include "game/data/records/SalesData.h"

namespace quillmoor {

/// Offers whose next step opens with the last one. Switched off until it is built.
class EndlessOffersManager {
 public:
  static bool IsOfferActive(const std::string&) { return false; }
  /// The step that is sold under this id of the store; none while there is none.
  static std::optional<Sale> FindSale(const std::string& /*productId*/) { return {}; }
  /// A step is paid, and its goods follow at once. Change and queue the records, but show nothing yet.
  static void OnItemPurchased(const Sale&) {}
};

}  // namespace quillmoor
