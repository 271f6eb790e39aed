#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// Free coins for a rewarded video.
class CoinsRewardedVideoRemoteConfig {
 public:
  bool isEnabled = false;
  int unlockLevel = 45;
  int coins = 5;
  int hoursToRefresh = 24;
  FIELDS(isEnabled, unlockLevel, coins, hoursToRefresh)
};

}  // namespace quillmoor
