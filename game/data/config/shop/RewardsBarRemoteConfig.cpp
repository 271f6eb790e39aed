#include "game/data/config/shop/RewardsBarRemoteConfig.h"

namespace quillmoor {

bool RewardsBarRemoteConfig::NewFreeSpinRewards() const {
  return newFreeSpinRewards && Validate() && Validate(Config()->freeSpin.remoteReward);
}

bool RewardsBarRemoteConfig::NewIapSpinRewards() const {
  return newIapSpinRewards && Validate() && Validate(Config()->iapSpin.remoteReward);
}

bool RewardsBarRemoteConfig::Validate(const RemoteRewardBundle& reward) const {
  if (reward.id.empty()) {
    Warn(
        "Remote JSON was read as null. Likely the JSON is formatted incorrectly, or empty values were "
        "provided.");
    return false;
  }
  if (reward.IsPrize()) return true;
  Warn("Specified Reward uniqueID Does not exist. RewardsEnabled will now return false.");
  return false;
}

}  // namespace quillmoor
