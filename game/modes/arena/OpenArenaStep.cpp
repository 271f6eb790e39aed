#include "game/modes/arena/OpenArenaStep.h"

#include "game/modes/arena/AllStarArenaCanvas.h"
#include "game/modes/arena/AllStarArenaManager.h"
#include "game/ui/View.h"

namespace quillmoor {

using Arena = AllStarArenaManager;

COMPONENT(OpenArenaStep, MenuWindow)

bool OpenArenaStep::IsDue() {
  return Arena::IsEventReadyToUnlock();
}

void OpenArenaStep::Show(const PopupParameters& parameters) {
  AllStarArenaCanvas::Instance()
      ->ShowIntroductionPopup(*parameters.Find<engine::Action<>>(View::PARAM_ON_CLOSE))
      .Forget();
}

}  // namespace quillmoor
