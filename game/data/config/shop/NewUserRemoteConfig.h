#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// What a new player starts with.
class NewUserRemoteConfig {
 public:
  int coins = 75;
  FIELDS(coins)
};

}  // namespace quillmoor
