#include "game/events/LiveOpTokens.h"

#include "game/events/LiveOp.h"
#include "game/events/LiveOpBadge.h"

namespace quillmoor {

using engine::Task;

COMPONENT(LiveOpTokens, MenuBadge)

bool LiveOpTokens::HasSomethingToCollect() const {
  const auto badge = Owner().Find<LiveOpBadge>();
  return badge->IsVisible() && badge->liveOp() && badge->liveOp()->GetCollectCount() > 0;
}

Task<> LiveOpTokens::Collect() {
  return Owner().Find<LiveOpBadge>()->Collect();
}

}  // namespace quillmoor
