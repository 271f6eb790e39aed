#include "game/modes/arena/ArenaWakes.h"

#include "game/modes/arena/AllStarArenaCanvas.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ArenaWakes, MenuStep)

Task<bool> ArenaWakes::Run(Ref<PopupQueue>) {
  if (const Ref<AllStarArenaCanvas> canvas = AllStarArenaCanvas::Instance()) canvas->Initialize();
  co_return false;
}

}  // namespace quillmoor
