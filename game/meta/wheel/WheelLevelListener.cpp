#include "game/meta/wheel/WheelLevelListener.h"

#include "game/meta/wheel/RewardsBar.h"

namespace quillmoor {

COMPONENT(WheelLevelListener, LevelListener)

void WheelLevelListener::OnReported(const LevelFacts& level) {
  const bool isCounted = level.isWon && level.mode != EGameFlowState::BusCalendarMiniGame;
  if (isCounted && RewardsBar::ready()) RewardsBar::Instance()->ReportWin();
}

}  // namespace quillmoor
