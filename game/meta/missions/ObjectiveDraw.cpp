#include "game/meta/missions/ObjectiveDraw.h"

#include <algorithm>

#include "engine/Random.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/meta/MissionsRemoteConfig.h"
#include "game/leagues/LeaguesManager.h"
#include "game/meta/missions/ObjectiveKinds.h"

namespace quillmoor {

namespace {

using Difficulty = ObjectiveDifficultyEnum;

bool Contains(const auto& list, const auto& item) {
  return std::ranges::find(list, item) != list.end();
}

/// The player's league goes through its difficulties again and again.
const std::vector<Difficulty>& DifficultiesOfLeague() {
  static const std::vector<Difficulty> none;
  const auto& leagues =
      RemoteConfigsLoader::missionsRemoteConfig.leaguesObjectivesDifficulty.leagueObjectivesDifficulty;
  if (leagues.empty()) return none;
  const auto own = std::ranges::find(leagues, LeaguesManager::GetCurrentLeague(),
                                     &LeagueObjectivesDifficultyConfig::league);
  return (own == leagues.end() ? leagues.front() : *own).linearDifficulty;
}

/// The row of this difficulty, or else the first one.
const DifficultyConfig* FindRow(ObjectiveIDEnum kind, Difficulty difficulty) {
  const auto& kinds = RemoteConfigsLoader::missionsRemoteConfig.objectivesDifficulty.objectivesDifficulty;
  const auto own = std::ranges::find(kinds, kind, &ObjectiveDifficultiesConfig::objectiveId);
  if (own == kinds.end() || own->objectiveDifficulties.empty()) return nullptr;
  const auto& rows = own->objectiveDifficulties;
  const auto row = std::ranges::find(rows, difficulty, &DifficultyConfig::difficultyType);
  return &(row == rows.end() ? rows.front() : *row);
}

}  // namespace

void ObjectiveDraw::BeginSet(const Objectives& lastSet) {
  _lastSet.clear();
  for (const auto& objective : lastSet) _lastSet.push_back(objective->ObjectiveId());
  ForgetFailed();
}

std::vector<ObjectiveDraw::Definition> ObjectiveDraw::Candidates(const std::vector<Definition>& all,
                                                                 const Objectives& active) const {
  const int level = PlayerProfile::Instance().levelData().levelNum;
  std::vector<Definition> candidates, unlikeOthers;
  for (const Definition& one : all) {
    const bool isActive =
        std::ranges::any_of(active, [&one](const auto& other) { return other->ObjectiveId() == one->id; });
    if (!one->enabled || one->unlockLevel >= level || isActive || one->id == _gone) continue;
    if (Contains(_lastSet, one->id) || Contains(_failed, one->id)) continue;
    candidates.push_back(one);
    if (std::ranges::none_of(active,
                             [&one](const auto& other) { return one->SharesTagWith(other->Objective()); }))
      unlikeOthers.push_back(one);
  }
  return unlikeOthers.empty() ? candidates : unlikeOthers;
}

std::shared_ptr<ActiveObjective> ObjectiveDraw::Next(const std::vector<Definition>& all,
                                                     const Objectives& active) {
  // What could not be done earlier may be possible by now.
  for (bool mayAskAgain = !_failed.empty();; mayAskAgain = false) {
    auto candidates = Candidates(all, active);
    while (!candidates.empty()) {
      const Definition& drawn =
          candidates[static_cast<size_t>(engine::Random::Whole(0, static_cast<int>(candidates.size())))];
      if (auto begun = TryToBegin(drawn)) return begun;
      _failed.push_back(drawn->id);
      candidates = Candidates(all, active);
    }
    if (!mayAskAgain) return nullptr;
    ForgetFailed();
  }
}

std::shared_ptr<ActiveObjective> ObjectiveDraw::TryToBegin(const Definition& objective) {
  MissionsData& data = PlayerProfile::Instance().missionsData();
  const std::vector<Difficulty>& difficulties = DifficultiesOfLeague();
  if (data.difficultyIndex < 0 || data.difficultyIndex >= std::ssize(difficulties))
    data.ResetDifficutlyIndex();
  const Difficulty difficulty =
      difficulties.empty() ? Difficulty::Easy : difficulties[static_cast<size_t>(data.difficultyIndex)];
  const DifficultyConfig* row = FindRow(objective->id, difficulty);
  if (!row || !ObjectiveKinds::CheckIfCanActivate(objective->id, difficulty, row->requiredAmount))
    return nullptr;
  data.IncreaseDifficultyIndex();
  if (data.difficultyIndex >= std::ssize(difficulties)) data.ResetDifficutlyIndex();
  return ActiveObjective::Begin(objective, row->requiredAmount, difficulty);
}

}  // namespace quillmoor
