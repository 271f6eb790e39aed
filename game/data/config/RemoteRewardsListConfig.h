#pragma once

#include "game/data/config/JsonRemoteConfig.h"
#include "game/data/config/RemoteRewards.h"

namespace quillmoor {

/// A configuration whose text is a list of rewards.
class RemoteRewardsListConfig : public JsonRemoteConfig<RewardListConfig> {
 public:
  bool rewardsEnabled = false;
  MORE_FIELDS(JsonRemoteConfig<RewardListConfig>, rewardsEnabled)

  bool RewardsEnabled() const { return rewardsEnabled && Validate(); }
  bool Validate() const override;

 protected:
  /// Puts the game's own rewards in place of a list that it cannot use or that has too few.
  void ReplaceUnlessUsable(size_t least, const RewardListConfig& own);
};

}  // namespace quillmoor
