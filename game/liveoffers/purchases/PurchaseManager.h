#pragma once

#include <string>

namespace zephro::offers {

/// Hears from the game how a purchase in the phone's store ended. The player has the goods by then.
class PurchaseManager {
 public:
  /// May be called before the offers are there.
  static void OnPurchaseEnd(const std::string& featureId, const std::string& productId, bool isPaid);
};

}  // namespace zephro::offers
