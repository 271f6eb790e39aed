#include "game/meta/luck/LuckyAttemptLevelListener.h"

#include "game/meta/luck/LuckyAttemptController.h"

namespace quillmoor {

COMPONENT(LuckyAttemptLevelListener, LevelListener)

/// Resets the state, because a lucky attempt does not continue after a restart of the game.
void LuckyAttemptLevelListener::Awake() {
  LuckyAttemptController::SetLucky(false);
}

void LuckyAttemptLevelListener::OnPreparing(const LevelFacts&) {
  LuckyAttemptController::IncrementAttempts();
}

void LuckyAttemptLevelListener::OnReported(const LevelFacts& level) {
  const bool isMainProgression = level.mode == EGameFlowState::NormalProgressionGame;
  const bool counts = isMainProgression || (level.isWon && level.mode == EGameFlowState::AllStarArenaGame);
  if (counts) LuckyAttemptController::LevelFinish(level.isWon);
}

}  // namespace quillmoor
