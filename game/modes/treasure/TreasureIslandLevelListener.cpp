#include "game/modes/treasure/TreasureIslandLevelListener.h"

#include "game/modes/treasure/TreasureIslandManager.h"

namespace quillmoor {

COMPONENT(TreasureIslandLevelListener, LevelListener)

void TreasureIslandLevelListener::OnPreparing(const LevelFacts& level) {
  if (level.mode == EGameFlowState::NormalProgressionGame) TreasureIslandManager::StartNewProgressionGame();
}

void TreasureIslandLevelListener::OnWon(const LevelFacts& level) {
  if (level.mode == EGameFlowState::NormalProgressionGame)
    TreasureIslandManager::ProgressionGameWin(level.isHard);
}

}  // namespace quillmoor
