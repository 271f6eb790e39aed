#pragma once

#include <string>

#include "engine/Action.h"
#include "game/core/PurchaseType.h"
#include "game/data/records/SalesData.h"
#include "services/publisher/Store.h"

namespace quillmoor {

/// The way to the phone's store. Whoever sells something asks here; `ShopManager` pays the goods out when the
/// payment comes, and tells with `onPurchaseEnd` how it ended.
class Shop {
 public:
  /// Buys what the game's own configuration puts under this id.
  static void Purchase(const std::string& productId, IAPPlacementType placement = IAPPlacementType::Shop,
                       const std::string& subPlacement = {});
  /// Buys what the player was shown. The goods are written down before the store is asked: they come with the
  /// payment, however late it is.
  static void Purchase(Sale sale);

  /// Null when the store does not know it.
  static const services::Product* GetProduct(const std::string& productId);
  /// "€4.99"; empty for an unknown product.
  static std::string GetLocalizedProductPrice(const std::string& productId);
  static void RestorePurchases(engine::Action<services::RestoreResult> onEnd);

  /// Offers for those who have paid before ask this.
  static bool HasBoughtAnyIAP();
  static void SetHasBoughtAnyIAP();

 private:
  static void Refuse(const Sale& sale, const std::string& reason);
};

}  // namespace quillmoor
