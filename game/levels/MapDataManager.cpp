#include "game/levels/MapDataManager.h"

#include <algorithm>

#include "engine/Format.h"
#include "engine/Log.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/levels/progression/ProgressionManager.h"

namespace quillmoor {

void MapDataManager::Setup() {
  _loadedMaps.clear();
}

std::shared_ptr<const MapData> MapDataManager::Get(const std::string& address) {
  if (const auto known = _loadedMaps.find(address); known != _loadedMaps.end()) return known->second;
  auto stage = MapData::Load(address);
  if (stage) {
    _loadedMaps[address] = stage;
  } else {
    engine::Log::Error(engine::Format("MapData not found at address: {}", address));
  }
  return stage;
}

MapDataManager::Stages MapDataManager::GetMapData(const MapDataGroup& group) {
  Stages stages;
  for (const std::string& address : group.mapDataSectionsRef) {
    if (auto stage = Get(address)) stages.push_back(std::move(stage));
  }
  return stages;
}

void MapDataManager::LoadMapData(const MapDataGroup& group) {
  GetMapData(group);
  std::erase_if(_loadedMaps, [&group](const auto& entry) {
    return std::ranges::find(group.mapDataSectionsRef, entry.first) == group.mapDataSectionsRef.end();
  });
}

bool MapDataManager::ContainsMechanic(const MapDataGroup& group, Mechanic mechanic) {
  return NumberOfStagesWithMechanic(group, mechanic) > 0;
}

int MapDataManager::NumberOfStagesWithMechanic(const MapDataGroup& group, Mechanic mechanic) {
  return static_cast<int>(std::ranges::count_if(
      GetMapData(group), [mechanic](const auto& stage) { return stage->HasMechanics(mechanic); }));
}

std::map<int, int> MapDataManager::StageBarrelsCount(const MapDataGroup& group) {
  std::map<int, int> counts;
  for (int i = 0; i < group.stageCount(); ++i) {
    const auto stage = Get(group.mapDataSectionsRef[static_cast<size_t>(i)]);
    const int barrels = stage ? stage->map.CountTilesWithName(BARREL_NAME).tiles : 0;
    if (barrels > 0) counts[i] = barrels;
  }
  return counts;
}

int MapDataManager::NumberOfElementsInLevel(const MapDataGroup& group, Mechanic mechanic,
                                            std::string_view tileName) {
  int elements = 0;
  for (const auto& stage : GetMapData(group)) {
    if (stage->HasMechanics(mechanic)) elements += stage->map.CountTilesWithName(tileName).tiles;
  }
  return elements;
}

int MapDataManager::NumberOfBlocksInLevel(const MapDataGroup& group) {
  int blocks = 0;
  for (const auto& stage : GetMapData(group)) blocks += stage->blockCount();
  return blocks;
}

namespace {
template <class Count>
int SumOfNextLevels(int levels, Count count) {
  const engine::Ref<ProgressionManager> progression = ProgressionManager::Instance();
  const int current = progression->GetLastOrdinalLevelNumber();
  int sum = 0;
  for (int i = 0; i < levels; ++i) sum += count(progression->GetLoopedLevelMapDataGroupForIndex(current + i));
  return sum;
}
}  // namespace

int MapDataManager::NumberOfElementsInXLevels(int levels, Mechanic mechanic, std::string_view tileName) {
  return SumOfNextLevels(
      levels, [&](const MapDataGroup& level) { return NumberOfElementsInLevel(level, mechanic, tileName); });
}

int MapDataManager::NumberOfBlocksInXLevels(int levels) {
  return SumOfNextLevels(levels, &NumberOfBlocksInLevel);
}

bool MapDataManager::IsBusInXLevels(int levels) {
  const auto buses = [](const MapDataGroup& level) {
    return static_cast<int>(
        std::ranges::count_if(GetMapData(level), [](const auto& stage) { return stage->busLevel; }));
  };
  return SumOfNextLevels(levels, buses) > 0;
}

namespace {
bool IsInCurrentLevel(bool (MapData::*isSuch)() const) {
  const auto progression = RemoteConfigsLoader::isReady ? ProgressionManager::Instance() : nullptr;
  return progression && std::ranges::any_of(MapDataManager::GetMapData(progression->GetCurrentLevel()),
                                            [isSuch](const auto& stage) { return ((*stage).*isSuch)(); });
}
}  // namespace

bool MapDataManager::IsCurrentLevelHard() {
  return IsInCurrentLevel(&MapData::IsStageHard);
}
bool MapDataManager::IsCurrentLevelSuperHard() {
  return IsInCurrentLevel(&MapData::IsStageSuperHard);
}

std::vector<int> MapDataManager::CurrentStagesWithBarrels() {
  std::vector<int> stages;
  for (const auto& [stage, barrels] : StageBarrelsCount(ProgressionManager::Instance()->GetCurrentLevel()))
    stages.push_back(stage);
  return stages;
}

}  // namespace quillmoor
