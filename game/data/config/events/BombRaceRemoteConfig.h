#pragma once

#include <vector>

#include "game/data/config/events/LiveOpRewardRemoteConfig.h"

namespace quillmoor {

/// The race over the bridge of bombs. Lists by league begin with Bronze.
class BombRaceRemoteConfig : public LiveOpRewardRemoteConfig {
 public:
  int coinReward = 30;
  int scoreToWinDefault = 700;
  std::vector<int> scoreToWinByLeague = {700, 700, 700, 700, 700, 700};
  std::vector<int> coinRewardByLeague = {30, 30, 30, 30, 30, 30};
  MORE_FIELDS(LiveOpRewardRemoteConfig, coinReward, scoreToWinDefault, scoreToWinByLeague, coinRewardByLeague)
};

}  // namespace quillmoor
