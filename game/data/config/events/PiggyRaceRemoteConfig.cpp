#include "game/data/config/events/PiggyRaceRemoteConfig.h"

namespace quillmoor {

bool PiggyRaceRemoteConfig::Validate() const {
  if (!Config()) return false;
  if (!Config()->tiers.empty()) return true;
  engine::Log::Warning(
      "[LiveOpRewardRemoteConfig] Empty JSON was provided. RewardsEnabled will now return false.");
  return false;
}

}  // namespace quillmoor
