#pragma once

#include <vector>

#include "game/data/config/events/LiveOpRewardRemoteConfig.h"

namespace quillmoor {

/// The race for the most levels. Lists by league begin with Bronze.
class BlockRaceRemoteConfig : public LiveOpRewardRemoteConfig {
 public:
  bool newVisuals = false;
  int firstCoinReward = 50;
  int secondCoinReward = 25;
  int thirdCoinReward = 15;
  int levelsToWinDefault = 15;
  std::vector<int> levelsToWinByLeague = {15, 15, 15, 15, 15, 15};
  std::vector<int> firstCoinRewardByLeague = {50, 50, 50, 50, 50, 50};
  std::vector<int> secondCoinRewardByLeague = {25, 25, 25, 25, 25, 25};
  std::vector<int> thirdCoinRewardByLeague = {15, 15, 15, 15, 15, 15};
  MORE_FIELDS(LiveOpRewardRemoteConfig, newVisuals, firstCoinReward, secondCoinReward, thirdCoinReward,
              levelsToWinDefault, levelsToWinByLeague, firstCoinRewardByLeague, secondCoinRewardByLeague,
              thirdCoinRewardByLeague)
};

}  // namespace quillmoor
