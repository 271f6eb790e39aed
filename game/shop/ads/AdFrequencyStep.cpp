#include "game/shop/ads/AdFrequencyStep.h"

#include "game/shop/ads/CPMManager.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(AdFrequencyStep, MenuStep)

Task<bool> AdFrequencyStep::Run(Ref<PopupQueue>) {
  CPMManager::Initialize();
  co_return false;
}

}  // namespace quillmoor
