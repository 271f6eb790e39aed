#include "game/menu/entrance/AwaitBadgesStep.h"

#include "game/menu/entrance/CollectBadgesStep.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(AwaitBadgesStep, MenuStep)

Task<bool> AwaitBadgesStep::Run(Ref<PopupQueue> queue) {
  const Ref<CollectBadgesStep> badges = FindFirst<CollectBadgesStep>();
  if (queue->CountWaiting() > 0) co_await Until([badges] { return !badges->IsCounting(); });
  co_return false;
}

}  // namespace quillmoor
