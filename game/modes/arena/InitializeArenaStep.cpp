#include "game/modes/arena/InitializeArenaStep.h"

#include "game/modes/arena/AllStarArenaCanvas.h"

namespace quillmoor {

using namespace engine;

COMPONENT(InitializeArenaStep, MenuStep)

Task<bool> InitializeArenaStep::Run(Ref<PopupQueue>) {
  if (const Ref<AllStarArenaCanvas> canvas = AllStarArenaCanvas::Instance()) canvas->Initialize();
  co_return false;
}

}  // namespace quillmoor
