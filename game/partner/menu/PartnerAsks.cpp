#include "game/partner/menu/PartnerAsks.h"

#include "game/partner/PartnerEventManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerAsks, MenuStep)

Task<bool> PartnerAsks::Run(Ref<PopupQueue>) {
  if (PartnerEventManager::IsEventActive()) Ask().Forget();
  co_return false;
}

Task<> PartnerAsks::Ask() {
  co_await CancelledBy(Life());
  const SwitchedOn waiting(_isWaiting);
  co_await PartnerEventManager::MainMenuSyncAsync();
}

}  // namespace quillmoor
