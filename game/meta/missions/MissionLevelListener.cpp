#include "game/meta/missions/MissionLevelListener.h"

#include "game/data/PlayerProfile.h"
#include "game/meta/missions/MissionObjectivesController.h"
#include "game/meta/wand/MagicWandController.h"

namespace quillmoor {

using Missions = MissionObjectivesController;
using Kind = ObjectiveIDEnum;

COMPONENT(MissionLevelListener, LevelListener)

void MissionLevelListener::OnStarted(const LevelFacts& level) {
  // Discard the progress of a level that never ended, such as one that a developer tool opened.
  Missions::LevelFinish(false);
  if (level.mode == EGameFlowState::NormalProgressionGame && MagicWandController::HasActiveMagicWand())
    Missions::OnObjectiveProgress(Kind::KeepMagicWand, 1, false);
}

void MissionLevelListener::OnWon(const LevelFacts& level) {
  if (level.mode == EGameFlowState::BusCalendarMiniGame) {
    Missions::OnObjectiveProgress(Kind::WinBusLevels, 1, false);
  } else {
    Missions::OnObjectiveProgress(Kind::ReachLevel, PlayerProfile::Instance().levelData().levelNum, true);
    if (level.isHard) Missions::OnObjectiveProgress(Kind::WinHardLevels, 1, false);
    if (level.isFirstTry) Missions::OnObjectiveProgress(Kind::WinLevelsFirstTry, 1, false);
  }
  Missions::LevelFinish(true);
}

void MissionLevelListener::OnGivenUp(const LevelFacts&) {
  Missions::LevelFinish(false);
}

}  // namespace quillmoor
