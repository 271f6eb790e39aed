#include "game/modes/treasure/TreasureIslandLevels.h"

#include "game/modes/treasure/TreasureIslandManager.h"

namespace quillmoor {

COMPONENT(TreasureIslandLevels, LevelListener)

void TreasureIslandLevels::OnPreparing(const LevelFacts& level) {
  if (level.mode == EGameFlowState::NormalProgressionGame) TreasureIslandManager::StartNewProgressionGame();
}

void TreasureIslandLevels::OnWon(const LevelFacts& level) {
  if (level.mode == EGameFlowState::NormalProgressionGame)
    TreasureIslandManager::ProgressionGameWin(level.isHard);
}

}  // namespace quillmoor
