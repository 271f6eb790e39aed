#include "game/events/menu/EventResults.h"

#include "game/events/LiveOp.h"
#include "game/events/LiveOpGroup.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(EventResults, MenuStep, _priority, _most)

Task<bool> EventResults::Run(Ref<PopupQueue> queue) {
  const auto ended = LiveOpGroup::FindVisible(_most, std::mem_fn(&LiveOp::unreadResults));
  for (const Ref<LiveOp>& event : ended)
    queue->Enqueue({*event, &LiveOp::InstantiateProgressPopup}, {}, _priority);
  co_return !ended.empty();
}

}  // namespace quillmoor
