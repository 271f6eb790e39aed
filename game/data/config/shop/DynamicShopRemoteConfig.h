#pragma once

#include <string>

#include "engine/Fields.h"

namespace quillmoor {

/// More coins with the first purchase in one of the live shops.
class DynamicShopRemoteConfig {
 public:
  bool enabled = false;
  std::string storeName;
  int bonusCoinsPercentage = 0;
  FIELDS(enabled, storeName, bonusCoinsPercentage)

  bool IsFirstTimeBonusEnabled() const;
  /// The coins of a pack with the bonus, while there is one.
  int GetBonusAmount(int amt) const;
};

}  // namespace quillmoor
