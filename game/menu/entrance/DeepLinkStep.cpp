#include "game/menu/entrance/DeepLinkStep.h"

#include "game/flow/DeeplinkManager.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(DeepLinkStep, MenuWindow)

bool DeepLinkStep::IsDue() {
  return DeeplinkManager::Instance()->CanDeeplink();
}

void DeepLinkStep::Show(const PopupParameters& parameters) {
  const auto* onClose = parameters.Find<Action<>>(PopupQueue::PARAM_ON_CLOSE);
  DeeplinkManager::Instance()->MainMenuDeeplink(onClose ? *onClose : Action<>()).Forget();
}

}  // namespace quillmoor
