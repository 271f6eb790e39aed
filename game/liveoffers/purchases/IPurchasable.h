#pragma once

#include <string>

#include "engine/Scene.h"

namespace zephro::offers {

/// A way to pay for an offer.
class IPurchasable : public engine::Living {
 public:
  virtual bool CanAfford() = 0;
  /// Ends with `purchaseFailed` or `purchasePaid`, maybe much later.
  virtual void Purchase() = 0;
  /// In the phone's store; empty for all others.
  virtual std::string ProductId() const { return ""; }

  engine::Event<> purchaseStarted, purchaseFailed, purchasePaid;
};

}  // namespace zephro::offers
