#include "game/shop/ads/AdValues.h"

#include "game/shop/ads/CPMManager.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(AdValues, MenuStep)

Task<bool> AdValues::Run(Ref<PopupQueue>) {
  CPMManager::Initialize();
  co_return false;
}

}  // namespace quillmoor
