#include "game/levels/progression/DifficultyLevelListener.h"

#include "game/data/PlayerProfile.h"
#include "game/levels/progression/DynamicDifficultyController.h"

namespace quillmoor {

COMPONENT(DifficultyLevelListener, LevelListener)

void DifficultyLevelListener::OnWon(const LevelFacts& level) {
  if (level.mode == EGameFlowState::BusCalendarMiniGame) return;  // its levels are easy
  PlayerProfile::Instance().dynamicDifficultyController->ReportWin();
}

void DifficultyLevelListener::OnLost(const LevelFacts&) {
  PlayerProfile::Instance().dynamicDifficultyController->ReportLoss();
}

void DifficultyLevelListener::OnGivenUp(const LevelFacts& level) {
  if (!level.wasLost) PlayerProfile::Instance().dynamicDifficultyController->ReportLoss();
}

}  // namespace quillmoor
