#pragma once

#include <vector>

#include "game/data/config/events/LiveOpRewardRemoteConfig.h"

namespace quillmoor {

/// The gem hunt: players dig for gems with pickaxes from won levels. The lists hold the coins for each gem.
class GemHuntRemoteConfig : public LiveOpRewardRemoteConfig {
 public:
  std::vector<int> coinRewards = {20, 40, 40, 60, 135};
  int gemHuntOfferMinLevel = 10;
  std::vector<int> coinRewardsByLeagueBronze = {20, 40, 40, 60, 135};
  std::vector<int> coinRewardsByLeagueSilver = {20, 40, 40, 60, 135};
  std::vector<int> coinRewardsByLeagueGold = {20, 40, 40, 60, 135};
  std::vector<int> coinRewardsByLeagueEmerald = {20, 40, 40, 60, 135};
  std::vector<int> coinRewardsByLeagueRuby = {20, 40, 40, 60, 135};
  std::vector<int> coinRewardsByLeagueDiamond = {20, 40, 40, 60, 135};
  int pickaxesPerWin = 1;
  int pickaxesPerHardWin = 3;
  MORE_FIELDS(LiveOpRewardRemoteConfig, coinRewards, gemHuntOfferMinLevel, coinRewardsByLeagueBronze,
              coinRewardsByLeagueSilver, coinRewardsByLeagueGold, coinRewardsByLeagueEmerald,
              coinRewardsByLeagueRuby, coinRewardsByLeagueDiamond, pickaxesPerWin, pickaxesPerHardWin)
};

}  // namespace quillmoor
