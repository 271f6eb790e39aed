#include "game/leagues/LeagueSO.h"

#include <algorithm>

#include "game/core/SavedFiles.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/meta/LeagueBaseConfig.h"
#include "game/data/config/meta/LeaguesRemoteConfig.h"
#include "game/leagues/LeaguesManager.h"

namespace quillmoor {

Reward LeagueReward::EnteredLeagueReward() const {
  const LeagueBaseConfig* remote = LeaguesRemoteConfig::GetSpecificLeagueConfig(id);
  return remote && remote->RewardEnabled() ? remote->Config()->Reward()
                                           : enteredLeagueReward.ToFilledReward();
}

int LeagueReward::CoinsFor(int place) const {
  std::vector<int> coins = podiumCoins;
  const LeagueBaseConfig* remote = LeaguesRemoteConfig::GetSpecificLeagueConfig(id);
  if (remote && remote->CoinsEnabled())
    coins = {remote->firstPlaceCoins, remote->secondPlaceCoins, remote->thirdPlaceCoins};
  return place >= 1 && place <= static_cast<int>(coins.size()) ? coins.at(static_cast<size_t>(place) - 1) : 0;
}

std::optional<Reward> LeagueReward::TryGetEnterLeagueReward() const {
  if (id == League::Bronze || LeaguesManager::IsRewardClaimed(id)) return {};
  const Reward reward = EnteredLeagueReward();
  return reward.type ? std::optional(reward) : std::nullopt;
}

LeaguePromotionStatus LeagueSO::GetPromotionStatus(int rank) const {
  if (rank <= PromotionRank) return LeaguePromotionStatus::Promoted;
  return rank >= DemotionRank ? LeaguePromotionStatus::Demoted : LeaguePromotionStatus::Unchanged;
}

League LeagueSO::NextLeague(int rank) const {
  const LeaguePromotionStatus status = GetPromotionStatus(rank);
  const int step = status == LeaguePromotionStatus::Promoted  ? 1
                   : status == LeaguePromotionStatus::Demoted ? -1
                                                              : 0;
  return std::clamp(static_cast<League>(static_cast<int>(tag) + step), League::Bronze, League::Diamond);
}

}  // namespace quillmoor
