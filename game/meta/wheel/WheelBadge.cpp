#include "game/meta/wheel/WheelBadge.h"

#include "game/meta/wheel/RewardsBarUI.h"

namespace quillmoor {

using engine::Task;

COMPONENT(WheelBadge, MenuBadge)

bool WheelBadge::HasSomethingToCollect() const {
  return Owner().Find<RewardsBarUI>()->hasPendingAnimation();
}

Task<> WheelBadge::Collect() {
  return Owner().Find<RewardsBarUI>()->StartCollectSequence();
}

}  // namespace quillmoor
