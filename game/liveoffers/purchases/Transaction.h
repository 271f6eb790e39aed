#pragma once

#include <string>
#include <vector>

#include "engine/time/DateTime.h"
#include "game/liveoffers/offers/Reward.h"

namespace zephro::offers {

enum class TransactionStatus : int { None, Pending, Paid, Rewarded, Failed };

/// One purchase of an offer, from the player's tap to the goods.
struct Transaction {
  std::string productId;  // of the phone's store; empty when it is paid in another way
  std::string featureId, featureName, featureType;
  std::vector<ItemToQuantity> rewards;
  engine::DateTime lastUpdate;
  TransactionStatus status = TransactionStatus::None;
  FIELDS(productId, featureId, featureName, featureType, rewards, lastUpdate, status)

  void SetStatus(TransactionStatus newStatus);
};

}  // namespace zephro::offers
