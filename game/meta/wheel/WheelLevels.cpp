#include "game/meta/wheel/WheelLevels.h"

#include "game/meta/wheel/RewardsBar.h"

namespace quillmoor {

COMPONENT(WheelLevels, LevelListener)

void WheelLevels::OnReported(const LevelFacts& level) {
  const bool isCounted = level.isWon && level.mode != EGameFlowState::BusCalendarMiniGame;
  if (isCounted && RewardsBar::ready()) RewardsBar::Instance()->ReportWin();
}

}  // namespace quillmoor
