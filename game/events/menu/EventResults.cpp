#include "game/events/menu/EventResults.h"

#include "game/events/LiveOpGroup.h"
#include "game/events/LiveOpManager.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(EventResults, MenuStep, _priority, _most)

Task<bool> EventResults::Run(Ref<PopupQueue> queue) {
  int count = 0;
  for (const Ref<LiveOp>& event : LiveOpManager::liveOps()) {
    if (!event->unreadResults() || !LiveOpGroup::IsBadgeVisible(*event)) continue;
    if (++count > _most) break;
    queue->Enqueue({*event, &LiveOp::InstantiateProgressPopup}, {}, _priority);
  }
  co_return count > 0;
}

}  // namespace quillmoor
