#include "game/shop/piggy/PiggyWakes.h"

#include "game/shop/piggy/PiggyManager.h"
#include "game/shop/piggy/WidgetPiggy.h"
#include "game/ui/PopupQueue.h"

namespace quillmoor {

using namespace engine;

COMPONENT(PiggyWakes, MenuStep)

Task<bool> PiggyWakes::Run(Ref<PopupQueue>) {
  PiggyManager::Initialize();
  if (const Ref<WidgetPiggy> badge = FindFirst<WidgetPiggy>()) badge->DrawWidget();
  co_return false;
}

}  // namespace quillmoor
