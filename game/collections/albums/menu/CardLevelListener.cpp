#include "game/collections/albums/menu/CardLevelListener.h"

#include "game/collections/CollectionsManager.h"

namespace quillmoor {

COMPONENT(CardLevelListener, LevelListener)

void CardLevelListener::OnReported(const LevelFacts& level) {
  if (level.isWon) CollectionsManager::ReportGameLevelWin();
}

}  // namespace quillmoor
