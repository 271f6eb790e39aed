#pragma once

#include "game/data/records/MissionsData.h"

namespace quillmoor {

/// Counts what the player does for the missions. Switched off until it is built.
class MissionObjectivesController {
 public:
  static bool IsEnabled() { return false; }
  static void OnObjectiveProgress(ObjectiveIDEnum, int, bool) {}
};

}  // namespace quillmoor
