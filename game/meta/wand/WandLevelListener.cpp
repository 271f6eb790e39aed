#include "game/meta/wand/WandLevelListener.h"

#include "game/data/BaseDataStorage.h"
#include "game/data/PlayerProfile.h"
#include "game/flow/GameFlowManager.h"
#include "game/meta/wand/MagicWandBarrels.h"
#include "game/meta/wand/MagicWandController.h"

namespace quillmoor {

using namespace engine;

COMPONENT(WandLevelListener, LevelListener)

namespace {

bool IsMainProgression(const LevelFacts& level) {
  return level.mode == EGameFlowState::NormalProgressionGame;
}

}  // namespace

void WandLevelListener::Start() {
  LoadStreak().Forget();
}

Task<> WandLevelListener::LoadStreak() {
  co_await Until([] { return PlayerProfile::Instance().isInit; });
  MagicWandController::ShowSaved();
  BaseDataStorage::OnSynced(LevelData::kTypeName).Add({*this, &WandLevelListener::OnSynced});
}

/// Applies a streak from another device. Outside the menu only a longer one counts, because the saved streak
/// is 0 during a level.
void WandLevelListener::OnSynced() {
  const bool isLonger = MagicWandController::winsSaved() > MagicWandController::winsTotal();
  if (isLonger || GameFlowManager::Instance()->IsInMainMenu()) MagicWandController::ShowSaved();
}

void WandLevelListener::OnPreparing(const LevelFacts&) {
  MagicWandBarrels::TryMagicWandRewards();
}

void WandLevelListener::OnStarted(const LevelFacts& level) {
  if (IsMainProgression(level)) MagicWandController::StartGame();
}

void WandLevelListener::OnGivenUp(const LevelFacts& level) {
  if (IsMainProgression(level)) MagicWandController::ReportLose();
}

void WandLevelListener::OnReported(const LevelFacts& level) {
  if (IsMainProgression(level) && level.isWon) MagicWandController::ReportWin();
}

}  // namespace quillmoor
