#include "game/modes/arena/ArenaOpens.h"

#include "game/modes/arena/AllStarArenaCanvas.h"
#include "game/modes/arena/AllStarArenaManager.h"
#include "game/ui/View.h"

namespace quillmoor {

using Arena = AllStarArenaManager;

COMPONENT(ArenaOpens, MenuWindow)

bool ArenaOpens::IsDue() {
  return Arena::IsEventReadyToUnlock();
}

void ArenaOpens::Show(const PopupParameters& parameters) {
  AllStarArenaCanvas::Instance()
      ->ShowIntroductionPopup(*parameters.Find<engine::Action<>>(View::PARAM_ON_CLOSE))
      .Forget();
}

}  // namespace quillmoor
