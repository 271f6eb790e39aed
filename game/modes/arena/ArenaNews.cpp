#include "game/modes/arena/ArenaNews.h"

#include "game/modes/arena/AllStarArenaCanvas.h"
#include "game/modes/arena/AllStarArenaManager.h"
#include "game/ui/View.h"

namespace quillmoor {

using Arena = AllStarArenaManager;

COMPONENT(ArenaNews, MenuWindow)

bool ArenaNews::IsDue() {
  return Arena::IsGrindingIntroShown();
}

void ArenaNews::Show(const PopupParameters& parameters) {
  AllStarArenaCanvas::Instance()->ShowGrindingIntroPopup(
      *parameters.Find<engine::Action<>>(View::PARAM_ON_CLOSE));
}

}  // namespace quillmoor
