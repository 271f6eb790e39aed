#include "game/meta/missions/ObjectiveTables.h"

#include <algorithm>

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/meta/MissionsRemoteConfig.h"
#include "game/leagues/LeaguesManager.h"

namespace quillmoor {

const LeagueObjectivesDifficultyConfig* ObjectiveTables::OfLeague() {
  const auto& leagues =
      RemoteConfigsLoader::missionsRemoteConfig.leaguesObjectivesDifficulty.leagueObjectivesDifficulty;
  if (leagues.empty()) return nullptr;
  const auto own = std::ranges::find(leagues, LeaguesManager::GetCurrentLeague(),
                                     &LeagueObjectivesDifficultyConfig::league);
  return &(own == leagues.end() ? leagues.front() : *own);
}

const DifficultyConfig* ObjectiveTables::FindRow(ObjectiveIDEnum kind, ObjectiveDifficultyEnum difficulty) {
  const auto& kinds = RemoteConfigsLoader::missionsRemoteConfig.objectivesDifficulty.objectivesDifficulty;
  const auto own = std::ranges::find(kinds, kind, &ObjectiveDifficultiesConfig::objectiveId);
  if (own == kinds.end() || own->objectiveDifficulties.empty()) return nullptr;
  const auto& rows = own->objectiveDifficulties;
  const auto row = std::ranges::find(rows, difficulty, &DifficultyConfig::difficultyType);
  return &(row == rows.end() ? rows.front() : *row);
}

}  // namespace quillmoor
