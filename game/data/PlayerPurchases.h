#pragma once

#include "services/publisher/Store.h"

namespace quillmoor {

/// Keeps the purchases that were paid out with the player's coins, so that none is paid twice or forgotten,
/// whenever the game ends. Until the player's data has been read, every purchase waits.
class PlayerPurchases : public services::PurchaseLedger {
 public:
  bool Has(const std::string& transactionId) const override;
  void Begin() override;
  bool Add(const std::string& transactionId) override;
};

}  // namespace quillmoor
