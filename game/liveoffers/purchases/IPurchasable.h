#pragma once

#include <string>

#include "engine/Scene.h"

namespace zephro::offers {

/// Payment method of an offer.
class IPurchasable : public engine::Tracked {
 public:
  virtual bool CanAfford() = 0;
  /// Starts the payment. Its end raises `purchaseFailed` or `purchasePaid`, maybe much later.
  virtual void Purchase() = 0;
  /// Returns the product id in the phone's store; an empty string for all other payment methods.
  virtual std::string ProductId() const { return ""; }

  engine::Event<> purchaseStarted, purchaseFailed, purchasePaid;
};

}  // namespace zephro::offers
