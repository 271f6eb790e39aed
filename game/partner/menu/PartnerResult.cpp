#include "game/partner/menu/PartnerResult.h"

#include "game/menu/MainMenuController.h"
#include "game/partner/PartnerEventManager.h"
#include "game/partner/screens/PartnerEventUI.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;
using Event = PartnerEventManager;

COMPONENT(PartnerResult, MenuStep)

Task<bool> PartnerResult::Run(Ref<PopupQueue> queue) {
  if (!Event::IsEventFinished() || !Event::IsMainMenuSyncSuccess()) co_return false;
  Event::TriggerOnEventEnd(false);
  co_return co_await MainMenuController::Instance()->partnerEventUi()->TryShowEventEndPopup(queue);
}

}  // namespace quillmoor
