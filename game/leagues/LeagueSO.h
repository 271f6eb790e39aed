#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/core/scores/DefaultScorable.h"
#include "game/data/League.h"
#include "game/data/config/RemoteRewards.h"

namespace quillmoor {

/// What a rank means at the week's end.
enum class LeaguePromotionStatus : int { Unchanged, Promoted, Demoted };

/// What a league pays.
struct LeagueReward {
  League id = League::None;
  /// For entering it the first time.
  RemoteRewardBundle enteredLeagueReward;
  /// For the first three places.
  std::vector<int> podiumCoins;
  FIELDS(id, enteredLeagueReward, podiumCoins)

  // What the publisher has set comes first.
  Reward EnteredLeagueReward() const;
  /// 0 below the podium.
  int CoinsFor(int place) const;
  /// None when the player has had it.
  std::optional<Reward> TryGetEnterLeagueReward() const;
};

/// One of the six leagues: who moves on from it, and the simulated players of its table. Ranks count from 1.
struct LeagueSO {
  League tag = League::None;
  int NumSimPlayers = 100;
  int PromotionRank = 9;  // the last one that moves up; -1 where nobody does
  int DemotionRank = 99;  // the first one that moves down
  LeagueReward rewards;
  std::string badge, badgeGlow;  // pictures
  std::string theme;
  /// Days by which the players of a table that is made later are ahead, and by which they start later when
  /// the player joins at the week's end.
  float PresimulationDuration = 1, UnsimulationMagnitude = 2;
  FIELDS(tag, NumSimPlayers, PromotionRank, DemotionRank, rewards, badge, badgeGlow, theme,
         PresimulationDuration, UnsimulationMagnitude)

  LeaguePromotionStatus GetPromotionStatus(int rank) const;
  /// Where a player of this rank plays next week.
  League NextLeague(int rank) const;

  std::vector<DefaultScorable> scores;
};

}  // namespace quillmoor
