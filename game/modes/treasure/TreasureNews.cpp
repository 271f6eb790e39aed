#include "game/modes/treasure/TreasureNews.h"

#include "game/board/level/AIPlayer.h"
#include "game/modes/treasure/TreasureIslandMainMenuUI.h"
#include "game/modes/treasure/TreasureIslandManager.h"

namespace quillmoor {

COMPONENT(TreasureNews, MenuWindow)

bool TreasureNews::IsDue() {
  return !AIPlayer::aiBotPlaying && TreasureIslandManager::IsEventReadyToStart() &&
         !TreasureIslandManager::IsIntroPopupShown();
}

void TreasureNews::Show(const PopupParameters& parameters) {
  engine::FindFirst<TreasureIslandMainMenuUI>()->ShowIntroPopup(parameters);
}

}  // namespace quillmoor
