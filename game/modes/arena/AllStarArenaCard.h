#pragma once

#include "engine/Scene.h"
#include "game/core/scores/DefaultScorable.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

class RewardPreview;

/// A row of the arena's table: a leaderboard's row with what the rank wins.
class AllStarArenaCard : public engine::Component {
  WIRED
 public:
  void ConfigureLeagueCell(const DefaultScorable& scorable, int rank, bool isPlayer);
  /// For the end, when the prizes show below the row.
  void HideReward();

 private:
  engine::Ref<RewardPreview> _reward;
};

}  // namespace quillmoor
