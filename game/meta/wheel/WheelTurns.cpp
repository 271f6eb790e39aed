#include "game/meta/wheel/WheelTurns.h"

#include "game/meta/wheel/RewardsBarUI.h"

namespace quillmoor {

using namespace engine;

COMPONENT(WheelTurns, MenuStep)

Task<bool> WheelTurns::Run(Ref<PopupQueue>) {
  const Ref<RewardsBarUI> bar = FindFirst<RewardsBarUI>();
  if (!bar || !bar->hasPendingAnimation()) co_return false;
  co_await bar->StartRewardSequence();
  co_return true;
}

}  // namespace quillmoor
