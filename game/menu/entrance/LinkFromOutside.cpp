#include "game/menu/entrance/LinkFromOutside.h"

#include "game/flow/DeeplinkManager.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(LinkFromOutside, MenuWindow)

bool LinkFromOutside::IsDue() {
  return DeeplinkManager::Instance()->CanDeeplink();
}

void LinkFromOutside::Show(const PopupParameters& parameters) {
  const auto* onClose = parameters.Find<Action<>>(PopupQueue::PARAM_ON_CLOSE);
  DeeplinkManager::Instance()->MainMenuDeeplink(onClose ? *onClose : Action<>()).Forget();
}

}  // namespace quillmoor
