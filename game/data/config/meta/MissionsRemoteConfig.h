#pragma once

#include <string>

#include "engine/Fields.h"
#include "game/data/config/meta/MissionTables.h"

namespace quillmoor {

/// The missions that build the island, and five tables that a text can change entry by entry.
class MissionsRemoteConfig {
 public:
  bool isEnabled = false;
  int missionsUnlockLevel = 3;
  int defaultObjectivesAmountPerBuilding = 3;
  int defaultBuildingBlocksRequired = 300;
  int defaultBlocksPerObjective = 100;
  int rerollUnlockLevel = 19;
  std::string objectivesDifficultiesJson;
  std::string dioramaObjectivesJson;
  std::string leagueObjectivesDifficultyJson;
  std::string missionRewardsJson;
  std::string oldPlayersStartObjectivesJson;
  FIELDS(isEnabled, missionsUnlockLevel, defaultObjectivesAmountPerBuilding, defaultBuildingBlocksRequired,
         defaultBlocksPerObjective, rerollUnlockLevel, objectivesDifficultiesJson, dioramaObjectivesJson,
         leagueObjectivesDifficultyJson, missionRewardsJson, oldPlayersStartObjectivesJson)

  /// Makes the tables anew from the game's own, then changes what the texts change.
  void LoadJsons();
  void OverrideFromRemoteJsons();

  ObjectivesDifficultiesConfig objectivesDifficulty;
  DioramasObjectivesConfig dioramasObjectives;
  LeaguesObjectivesDifficultyConfig leaguesObjectivesDifficulty;
  MissionsRewardsConfig missionRewards;
  DioramasObjectivesConfig oldPlayersStartObjectives;
};

}  // namespace quillmoor
