#include "game/data/config/meta/MissionsRemoteConfig.h"

#include <algorithm>

#include "engine/Log.h"
#include "game/core/AssetAddressUtils.h"

namespace quillmoor {

namespace {

template <class Table>
Table BuiltInTable(std::string_view name) {
  const auto table = AssetAddressUtils::LoadAssetSync<Table>("missions/" + std::string(name));
  return table ? *table : Table();
}

/// Removes gifts that would grant nothing in this version. Returns false if none is left.
bool KeepUsable(const auto&) {
  return true;
}
bool KeepUsable(MissionRewardConfig& entry) {
  std::erase_if(entry.rewards, [](const RemoteRewardBundle& gift) {
    return std::ranges::none_of(gift.children, &RemoteReward::IsPrize);
  });
  return !entry.rewards.empty();
}

/// Replaces the entries of `table` that have the same key in `json`. Neither adds nor removes entries.
template <class Table, class Entry, class Key>
void Change(Table& table, std::vector<Entry> Table::*entries, Key Entry::*key, const std::string& json) {
  Table remote;
  if (json.empty()) return;
  if (!engine::FromJson(json, remote)) {
    engine::Log::Error("[MissionsRemoteConfig] Invalid JSON. Using the built-in defaults. JSON: " + json);
  }
  for (Entry& entry : remote.*entries) {
    const auto found = std::ranges::find(table.*entries, entry.*key, key);
    if (found == (table.*entries).end()) continue;
    if (KeepUsable(entry)) {
      *found = entry;
    } else {
      engine::Log::Error(
          "[MissionsRemoteConfig] An entry would grant nothing. Using the built-in default. JSON: " + json);
    }
  }
}

}  // namespace

void MissionsRemoteConfig::LoadJsons() {
  objectivesDifficulty = BuiltInTable<ObjectivesDifficultiesConfig>("objective-difficulties");
  dioramasObjectives = BuiltInTable<DioramasObjectivesConfig>("building-objectives");
  leaguesObjectivesDifficulty = BuiltInTable<LeaguesObjectivesDifficultyConfig>("league-difficulties");
  missionRewards = BuiltInTable<MissionsRewardsConfig>("rewards");
  oldPlayersStartObjectives = BuiltInTable<DioramasObjectivesConfig>("old-players-objectives");
  OverrideFromRemoteJsons();
}

void MissionsRemoteConfig::OverrideFromRemoteJsons() {
  const auto buildings = &DioramasObjectivesConfig::buildingsObjectives;
  const auto place = &BuildingsObjectivesConfig::buildingInitialIndex;
  Change(objectivesDifficulty, &ObjectivesDifficultiesConfig::objectivesDifficulty,
         &ObjectiveDifficultiesConfig::objectiveId, objectivesDifficultiesJson);
  Change(dioramasObjectives, buildings, place, dioramaObjectivesJson);
  Change(leaguesObjectivesDifficulty, &LeaguesObjectivesDifficultyConfig::leagueObjectivesDifficulty,
         &LeagueObjectivesDifficultyConfig::league, leagueObjectivesDifficultyJson);
  Change(missionRewards, &MissionsRewardsConfig::missionRewards, &MissionRewardConfig::missionRewardType,
         missionRewardsJson);
  Change(oldPlayersStartObjectives, buildings, place, oldPlayersStartObjectivesJson);
}

}  // namespace quillmoor
