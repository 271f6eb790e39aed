#include "game/modes/arena/ArenaResult.h"

#include "game/modes/arena/AllStarArenaCanvas.h"
#include "game/modes/arena/AllStarArenaManager.h"
#include "game/ui/View.h"

namespace quillmoor {

using Arena = AllStarArenaManager;

COMPONENT(ArenaResult, MenuWindow)

bool ArenaResult::IsDue() {
  return Arena::IsEventEnding() || Arena::IsEventFinished();
}

void ArenaResult::Show(const PopupParameters& parameters) {
  AllStarArenaCanvas::Instance()->ShowEndPopup(*parameters.Find<engine::Action<>>(View::PARAM_ON_CLOSE));
}

}  // namespace quillmoor
