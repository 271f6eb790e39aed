#include "game/menu/BarrelRewardsPayout.h"

#include "game/board/BarrelRewardsController.h"
#include "game/data/rewards/RewardPanel.h"

namespace quillmoor {

std::vector<Reward> BarrelRewardsPayout::Pay() {
  std::vector<Reward> found = BarrelRewardsController::collectedRewards();
  for (const auto& [source, rewards] : BarrelRewardsController::AllCollectedRewardsWithSource()) {
    const bool isLucky = source == BarrelRewardSource::LuckyAttempt;
    const PlacementType placement = isLucky ? PlacementType::LuckyAttempt : PlacementType::MagicWandGift;
    for (const Reward& reward : rewards) RewardPanel::Instance()->ApplyRewardWithAnalytics(reward, placement);
  }
  BarrelRewardsController::ClearBarrels();
  return found;
}

}  // namespace quillmoor
