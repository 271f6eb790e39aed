#include "game/events/menu/EventNews.h"

#include "game/events/LiveOp.h"
#include "game/events/LiveOpGroup.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(EventNews, MenuStep, _priority, _most)

Task<bool> EventNews::Run(Ref<PopupQueue> queue) {
  const auto news = LiveOpGroup::FindVisible(_most, [](const LiveOp& event) {
    return event.forcePopupOnFirstSeen && !event.onboarded() && !event.joinedCurrentInstance() &&
           !event.unreadResults();
  });
  for (const Ref<LiveOp>& event : news)
    queue->Enqueue({*event, &LiveOp::InstantiateIntroPopup}, {}, _priority);
  co_return !news.empty();
}

}  // namespace quillmoor
