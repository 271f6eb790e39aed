#include "game/shop/piggy/UpdatePiggyBankStep.h"

#include "game/shop/piggy/PiggyManager.h"
#include "game/shop/piggy/WidgetPiggy.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(UpdatePiggyBankStep, MenuStep)

Task<bool> UpdatePiggyBankStep::Run(Ref<PopupQueue>) {
  PiggyManager::Initialize();
  if (const Ref<WidgetPiggy> badge = FindFirst<WidgetPiggy>()) badge->DrawWidget();
  co_return false;
}

}  // namespace quillmoor
