#include "game/collections/albums/menu/CardLevels.h"

#include "game/collections/CollectionsManager.h"

namespace quillmoor {

COMPONENT(CardLevels, LevelListener)

void CardLevels::OnReported(const LevelFacts& level) {
  if (level.isWon) CollectionsManager::ReportGameLevelWin();
}

}  // namespace quillmoor
