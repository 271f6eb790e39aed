#pragma once

#include <optional>
#include <string>

#include "game/liveoffers/purchases/Transaction.h"

namespace zephro::offers {

/// The offers' side of a purchase in the phone's store.
class PurchaseManager {
 public:
  /// What a product of the store brings: as the player has begun to buy it, perhaps in a former version; else
  /// as it is offered now, or was bought last. None when no offer sells it.
  static std::optional<Transaction> FindSold(const std::string& productId);

  /// Hears from the game how a purchase ended. The player has the goods by then.
  /// May be called before the offers are there.
  static void OnPurchaseEnd(const std::string& featureId, const std::string& productId, bool isPaid);
};

}  // namespace zephro::offers
