#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/data/config/RemoteRewardsListConfig.h"

namespace quillmoor {

enum class MagicWandRewardType : int { Magnet, RewardPool, PurchasableTray };

struct MagicWandReward {
  int stage = 0;
  MagicWandRewardType type{};
  int count = 0;
  FIELDS(stage, type, count)
};

/// A wand that fills with every win and then helps in the next level.
class MagicWandRemoteConfig : public RemoteRewardsListConfig {
 public:
  bool enabled = true;
  int minLevel = 24;
  int stageMilestone = 3;  // wins of the first version
  bool needsConsecutiveWins = false;
  bool v2Enabled = true;
  int v2Milestone = 10;
  bool v3Enabled = false;  // a reward at each stage
  std::string v3Json;
  std::vector<int> v3RewardWeights;
  MORE_FIELDS(RemoteRewardsListConfig, enabled, minLevel, stageMilestone, needsConsecutiveWins, v2Enabled,
              v2Milestone, v3Enabled, v3Json, v3RewardWeights)

  /// Returns the rewards of the third version by their stage.
  const std::map<int, MagicWandReward>& rewards() const;

 private:
  mutable std::map<int, MagicWandReward> _rewards;
};

}  // namespace quillmoor
