#include "game/data/config/events/LiveOpRewardRemoteConfig.h"

namespace quillmoor {

bool LiveOpRewardRemoteConfig::Validate() const {
  if (!JsonRemoteConfig::Validate()) return false;
  if (Config()->remoteRewards.empty()) {
    Warn("Remote JSON was empty. Likely an empty or null value was provided.");
    return false;
  }
  if (Config()->AreKnown()) return true;
  Warn("Specified Reward uniqueID Does not exist. RewardsEnabled will now return false.");
  return false;
}

}  // namespace quillmoor
