#include "game/data/config/RemoteRewards.h"

#include <algorithm>

#include "game/core/AssetAddressUtils.h"

namespace quillmoor {

bool RemoteRewardUtils::ValidateRewardID(std::string_view id) {
  return AssetAddressUtils::IDExists(id);
}

bool RemoteRewardBundle::IsKnown() const {
  return RemoteRewardUtils::ValidateRewardID(id) &&
         std::ranges::all_of(children, [](const RemoteReward& child) {
           return RemoteRewardUtils::ValidateRewardID(child.id);
         });
}

bool RewardListConfig::AreKnown() const {
  return std::ranges::all_of(remoteRewards, &RemoteRewardBundle::IsKnown);
}

}  // namespace quillmoor
