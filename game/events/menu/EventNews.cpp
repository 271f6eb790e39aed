#include "game/events/menu/EventNews.h"

#include "game/events/LiveOpGroup.h"
#include "game/events/LiveOpManager.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(EventNews, MenuStep, _priority, _most)

Task<bool> EventNews::Run(Ref<PopupQueue> queue) {
  int count = 0;
  for (const Ref<LiveOp>& event : LiveOpManager::liveOps()) {
    const bool isKnown = event->onboarded() || event->joinedCurrentInstance() || event->unreadResults();
    if (!event->forcePopupOnFirstSeen || isKnown || !LiveOpGroup::IsBadgeVisible(*event)) continue;
    if (++count > _most) break;
    queue->Enqueue({*event, &LiveOp::InstantiateIntroPopup}, {}, _priority);
  }
  co_return count > 0;
}

}  // namespace quillmoor
