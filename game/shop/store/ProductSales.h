#pragma once

#include <optional>
#include <string>

#include "game/data/records/SalesData.h"
#include "game/shop/store/ShopBundlesData.h"

namespace quillmoor {

/// What the game sells under each id of the store, as it is configured now.
class ProductSales {
 public:
  /// None for an unknown product, and for one that nobody sells now.
  static std::optional<Sale> Find(const std::string& productId);
  /// What a payment brings when nobody knows any more what the player was shown. Without a season, the pass
  /// is owed.
  static std::optional<Sale> FindPaid(const std::string& productId);
  /// What the shop sells as this pack: the game's own product, or what the publisher's shop has in its place.
  /// None when that has nothing.
  static std::optional<Sale> Find(ShopBundlesData::BundleTypes type, const std::string& ownId);
  /// The running season's paid track, as it stands in the shop.
  static std::optional<Sale> FindSeasonPass();
  /// None for a product that the store does not know. While it is away, the tile waits for its price.
  static std::optional<Sale> InStore(std::optional<Sale> sale);
};

}  // namespace quillmoor
