#include "game/menu/entrance/BarrelRewardsPayout.h"

#include "game/board/BarrelRewardsController.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

void BarrelRewardsPayout::Grant() {
  const engine::Ref<BarrelRewardsController> barrels = BarrelRewardsController::Instance();
  if (!barrels) return;
  for (const auto& [source, rewards] : barrels->TakeUngranted()) {
    const bool isLucky = source == BarrelRewardSource::LuckyAttempt;
    const PlacementType placement = isLucky ? PlacementType::LuckyAttempt : PlacementType::MagicWandGift;
    for (const Reward& reward : rewards) RewardPanel::Instance()->ApplyRewardWithAnalytics(reward, placement);
  }
  barrels->CloseBox();
}

std::vector<Reward> BarrelRewardsPayout::TakeGranted() {
  const engine::Ref<BarrelRewardsController> barrels = BarrelRewardsController::Instance();
  if (!barrels) return {};
  std::vector<Reward> paid = barrels->AllCollectedRewards();
  barrels->ClearBarrels();
  return paid;
}

}  // namespace quillmoor
