#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/data/rewards/Reward.h"

namespace quillmoor {

enum class BarrelRewardSource { LuckyAttempt = 0, MagicWand = 1 };

/// Rewards that are hidden in a level's barrels. Switched off until it is built.
class BarrelRewardsController {
 public:
  /// Forgets what the last level held and gave.
  static void ClearBarrels() {}
  /// A lost level keeps its rewards.
  static void LevelFinish(bool /*won*/) {}
  /// Prepared for this level.
  static std::vector<Reward> chosenRewards() { return {}; }
  /// Found in the last level, each kind once.
  static std::vector<Reward> collectedRewards() { return {}; }
  static std::map<BarrelRewardSource, std::vector<Reward>> AllCollectedRewardsWithSource() { return {}; }
};

}  // namespace quillmoor
