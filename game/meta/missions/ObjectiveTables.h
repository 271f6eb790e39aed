#pragma once

#include "game/data/config/meta/MissionTables.h"

namespace quillmoor {

/// What the publisher's tables say of missions for this player.
class ObjectiveTables {
 public:
  /// How hard the player's league wants them. Null when the publisher has named no league.
  static const LeagueObjectivesDifficultyConfig* OfLeague();
  /// What one of this difficulty asks for, or else the first row of its kind. Null when there is none.
  static const DifficultyConfig* FindRow(ObjectiveIDEnum kind, ObjectiveDifficultyEnum difficulty);
};

}  // namespace quillmoor
