#include "game/partner/menu/PartnerCalls.h"

#include "game/partner/PartnerEventManager.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PartnerCalls, MenuStep)

Task<bool> PartnerCalls::Run(Ref<PopupQueue>) {
  co_return PartnerEventManager::IsShowReminder();
}

}  // namespace quillmoor
