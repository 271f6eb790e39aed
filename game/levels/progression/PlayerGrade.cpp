#include "game/levels/progression/PlayerGrade.h"

#include "game/data/PlayerProfile.h"
#include "game/levels/progression/DynamicDifficultyController.h"

namespace quillmoor {

COMPONENT(PlayerGrade, LevelListener)

void PlayerGrade::OnWon(const LevelFacts& level) {
  if (level.mode == EGameFlowState::BusCalendarMiniGame) return;  // those are easy
  PlayerProfile::Instance().dynamicDifficultyController->ReportWin();
}

void PlayerGrade::OnLost(const LevelFacts&) {
  PlayerProfile::Instance().dynamicDifficultyController->ReportLoss();
}

void PlayerGrade::OnGivenUp(const LevelFacts& level) {
  if (!level.wasLost) PlayerProfile::Instance().dynamicDifficultyController->ReportLoss();
}

}  // namespace quillmoor
