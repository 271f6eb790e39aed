#pragma once

#include <vector>

#include "game/data/config/events/LiveOpRewardRemoteConfig.h"

namespace quillmoor {

/// The race for levels won at the first try. The lists hold the coins by rank.
class FirstTryRemoteConfig : public LiveOpRewardRemoteConfig {
 public:
  std::vector<int> coinRewards = {50, 40, 30, 25, 20, 15, 10, 10, 5, 5};
  std::vector<int> coinRewardsByLeagueBronze = {50, 40, 30, 25, 20, 15, 10, 10, 5, 5};
  std::vector<int> coinRewardsByLeagueSilver = {50, 40, 30, 25, 20, 15, 10, 10, 5, 5};
  std::vector<int> coinRewardsByLeagueGold = {50, 40, 30, 25, 20, 15, 10, 10, 5, 5};
  std::vector<int> coinRewardsByLeagueEmerald = {50, 40, 30, 25, 20, 15, 10, 10, 5, 5};
  std::vector<int> coinRewardsByLeagueRuby = {50, 40, 30, 25, 20, 15, 10, 10, 5, 5};
  std::vector<int> coinRewardsByLeagueDiamond = {50, 40, 30, 25, 20, 15, 10, 10, 5, 5};
  MORE_FIELDS(LiveOpRewardRemoteConfig, coinRewards, coinRewardsByLeagueBronze, coinRewardsByLeagueSilver,
              coinRewardsByLeagueGold, coinRewardsByLeagueEmerald, coinRewardsByLeagueRuby,
              coinRewardsByLeagueDiamond)
};

}  // namespace quillmoor
