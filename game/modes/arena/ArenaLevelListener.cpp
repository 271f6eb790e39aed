#include "game/modes/arena/ArenaLevelListener.h"

#include "game/core/notifications/NotificationsManager.h"
#include "game/modes/arena/AllStarArenaManager.h"
#include "game/modes/arena/AllStarArenaUtility.h"

namespace quillmoor {

COMPONENT(ArenaLevelListener, LevelListener)

namespace {

bool IsOfArena(const LevelFacts& level) {
  return level.mode == EGameFlowState::AllStarArenaGame;
}

}  // namespace

/// Adds the listener that schedules notifications when the player leaves the game. It is added here because
/// this object exists on every screen.
void ArenaLevelListener::Awake() {
  NotificationsManager::onLeaving().Add({*this, &AllStarArenaManager::ScheduleNotifications});
}

void ArenaLevelListener::OnStageWon(const LevelFacts& level) {
  if (IsOfArena(level)) AllStarArenaManager::OnStageCompleted(level.stage);
}

void ArenaLevelListener::OnWon(const LevelFacts& level) {
  if (level.mode == EGameFlowState::BusCalendarMiniGame) return;
  if (!IsOfArena(level)) return AllStarArenaManager::OnCompleteLevel();
  AllStarArenaUtility::SendLevelCompleteTracking(true);
  AllStarArenaManager::IncrementLevel();
}

void ArenaLevelListener::OnGivenUp(const LevelFacts& level) {
  if (IsOfArena(level)) AllStarArenaUtility::SendLevelCompleteTracking(false);
}

}  // namespace quillmoor
