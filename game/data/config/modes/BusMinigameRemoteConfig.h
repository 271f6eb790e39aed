#pragma once

#include "game/data/config/RemoteRewardsListConfig.h"

namespace quillmoor {

/// The calendar with a level for every day.
class BusMinigameRemoteConfig : public RemoteRewardsListConfig {
 public:
  bool minigameEnabled = true;
  int levelsPerReward = 7;
  int coinsPrice = 20;  // to play a day again
  MORE_FIELDS(RemoteRewardsListConfig, minigameEnabled, levelsPerReward, coinsPrice)
};

}  // namespace quillmoor
