#include "game/menu/entrance/BarrelRewardsPayout.h"

#include "game/board/BarrelRewardsController.h"
#include "game/data/rewards/RewardPanel.h"

namespace quillmoor {

std::vector<Reward> BarrelRewardsPayout::Pay() {
  const engine::Ref<BarrelRewardsController> barrels = BarrelRewardsController::Instance();
  if (!barrels) return {};
  std::vector<Reward> found = barrels->AllCollectedRewards();
  for (const auto& [source, rewards] : barrels->AllCollectedRewardsWithSource()) {
    const bool isLucky = source == BarrelRewardSource::LuckyAttempt;
    const PlacementType placement = isLucky ? PlacementType::LuckyAttempt : PlacementType::MagicWandGift;
    for (const Reward& reward : rewards) RewardPanel::Instance()->ApplyRewardWithAnalytics(reward, placement);
  }
  barrels->ClearBarrels();
  return found;
}

}  // namespace quillmoor
