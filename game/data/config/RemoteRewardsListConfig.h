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
};

}  // namespace quillmoor
