#pragma once

#include <vector>

#include "engine/Fields.h"

namespace quillmoor {

/// Rewarded videos fill a meter, which grants coins at each step.
class RVMeterRemoteConfig {
 public:
  bool enabled = false;
  int minimumLevel = 75;
  std::vector<int> coinRewards = {5, 10, 20};
  int hoursTillReminder = 24;
  FIELDS(enabled, minimumLevel, coinRewards, hoursTillReminder)
};

}  // namespace quillmoor
