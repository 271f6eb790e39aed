#include "game/events/menu/EventLevelListener.h"

#include "game/events/LiveOpManager.h"

namespace quillmoor {

COMPONENT(EventLevelListener, LevelListener)

namespace {
bool Counts(const LevelFacts& level) {
  return level.mode != EGameFlowState::BusCalendarMiniGame;
}
}  // namespace

void EventLevelListener::OnStarted(const LevelFacts& level) {
  if (Counts(level)) LiveOpManager::ReportStart();
}
void EventLevelListener::OnWon(const LevelFacts& level) {
  if (Counts(level)) LiveOpManager::ReportWin(level.isHard);
}
void EventLevelListener::OnLost(const LevelFacts& level) {
  if (Counts(level)) LiveOpManager::ReportLoss();
}
void EventLevelListener::OnContinued(const LevelFacts& level) {
  if (Counts(level)) LiveOpManager::ReportContinue();
}

}  // namespace quillmoor
