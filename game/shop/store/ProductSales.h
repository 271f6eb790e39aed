#pragma once

#include <optional>
#include <string>

#include "game/data/records/SalesData.h"

namespace quillmoor {

/// What the game sells under each id of the store, as it is configured now.
class ProductSales {
 public:
  /// None for an unknown product, and for one that nobody sells now.
  static std::optional<Sale> Find(const std::string& productId);
};

}  // namespace quillmoor
