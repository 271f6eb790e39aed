#pragma once

#include <string>
#include <vector>

#include "game/data/records/MissionsData.h"

namespace quillmoor {

/// Counts what the player does for the missions. Switched off until it is built.
class MissionObjectivesController {
 public:
  static bool IsEnabled() { return false; }
  /// The player has come far enough, too.
  static bool IsUnlocked() { return false; }
  /// The second of the first two missions is done.
  static bool IsSecondInitialObjectiveCompleted() { return false; }
  static void OnObjectiveProgress(ObjectiveIDEnum, int, bool) {}
  /// What the last level counted for this mission counts once more.
  static void ApplyDoubleProgress(ObjectiveIDEnum) {}
  /// Blocks that were sent off count for a mission now.
  static bool IsCollectingBlocks() { return false; }
  /// What the running level has counted so far: a picture and an amount for each mission.
  struct Progress {
    std::string icon;
    int amount = 0;
  };
  static std::vector<Progress> GetUnprogressedCoreObjectives() { return {}; }
};

}  // namespace quillmoor
