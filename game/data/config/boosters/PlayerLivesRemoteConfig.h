#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// What lives cost, in coins.
class PlayerLivesRemoteConfig {
 public:
  int coinCost = 15;
  FIELDS(coinCost)
};

}  // namespace quillmoor
