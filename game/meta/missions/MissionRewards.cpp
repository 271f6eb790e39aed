#include "game/meta/missions/MissionRewards.h"

#include <algorithm>

#include "engine/Random.h"
#include "game/core/SavedFiles.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/meta/MissionsRemoteConfig.h"
#include "game/meta/island/Diorama.h"
#include "game/meta/island/DioramaManager.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr const char* ZONE_LAST_REWARDED_KEY = "DioramaZoneLastRewarded";

const RemoteRewardBundle& Choose(MissionRewardTypesEnum type, int seed) {
  static const RemoteRewardBundle none;
  const auto& all = RemoteConfigsLoader::missionsRemoteConfig.missionRewards.missionRewards;
  const auto entry = std::ranges::find(all, type, &MissionRewardConfig::missionRewardType);
  if (entry == all.end() || entry->rewards.empty()) return none;
  const int drawn = SeededRandom(seed).Below(static_cast<int>(entry->rewards.size()));
  return entry->rewards[static_cast<size_t>(drawn)];
}

void Grant(const RemoteRewardBundle& bundle, PlacementType placement, std::vector<Reward>& granted) {
  for (const Reward& reward : bundle.Contents()) {
    RewardPanel::Instance()->ApplyRewardWithAnalytics(reward, placement);
    granted.push_back(reward);
  }
}

}  // namespace

const RemoteRewardBundle& MissionRewards::OfBuilding(int zone, int building) {
  constexpr int kMaxBuildings = 100;
  return Choose(MissionRewardTypesEnum::BuildingReward, zone * kMaxBuildings + building);
}

const RemoteRewardBundle& MissionRewards::OfIsland(int zone) {
  return Choose(MissionRewardTypesEnum::DioramaReward, zone);
}

MissionRewards::Granted MissionRewards::AddBlocks(int blocks, Ref<Diorama> shown) {
  Granted granted;
  const int firstZone = DioramaManager::GetZoneNum();
  for (const auto& full : DioramaManager::ApplyAmmo(blocks, shown)) {
    ++granted.buildings;
    Grant(OfBuilding(full.zoneIndex, full.propIndex), PlacementType::BuildingComplete, granted.ofBuildings);
  }
  for (int zone = firstZone; zone < DioramaManager::GetZoneNum(); ++zone) {
    ++granted.islands;
    Grant(OfIsland(zone), PlacementType::DioramaComplete, granted.ofIslands);
    SavedFiles::Preferences().SetInt(ZONE_LAST_REWARDED_KEY, zone);
  }
  return granted;
}

int MissionRewards::zoneLastRewarded() {
  return SavedFiles::Preferences().GetInt(ZONE_LAST_REWARDED_KEY, DioramaManager::GetZoneNum() - 1);
}

void MissionRewards::ResetRewards() {
  SavedFiles::Preferences().Delete(ZONE_LAST_REWARDED_KEY);
}

}  // namespace quillmoor
