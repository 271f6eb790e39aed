#include "game/menu/entrance/ShowBarrelRewardsStep.h"

#include "game/menu/entrance/BarrelRewardsPayout.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ShowBarrelRewardsStep, MenuStep)

Task<bool> ShowBarrelRewardsStep::Run(Ref<PopupQueue>) {
  const std::vector<Reward> found = BarrelRewardsPayout::TakeGranted();
  if (found.empty()) co_return false;
  RewardPanel& panel = *RewardPanel::Instance();
  Completion<> taken;
  panel.onDismiss.Add({*this, [taken]() mutable { taken.Complete(); }});
  panel.CollectViaBarrelBox(found, 1);
  co_await taken;
  co_return true;
}

}  // namespace quillmoor
