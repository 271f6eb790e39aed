#include "game/board/powerups/CraneTargets.h"

#include "engine/Random.h"
#include "game/board/items/Barrel.h"
#include "game/board/items/Ice.h"
#include "game/board/items/Pinata.h"
#include "game/board/items/Pipe.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/boosters/PowerUpRemoteConfig.h"

namespace quillmoor {

using namespace engine;
using Data = GridAnalysis::GridSpotData;

CraneTargets::CraneTargets(const Grid& grid, const GridSpot& craneGridSpot) {
  AnalyzeGrid(grid, craneGridSpot);
  for (const Spots* list : {&_ices, &_glued, &_barrels, &_pinatas, &_pipes}) {
    _obstacles.insert(_obstacles.end(), list->begin(), list->end());
  }
}

void CraneTargets::AnalyzeGrid(const Grid& grid, const GridSpot& craneGridSpot) {
  const auto around = craneGridSpot.AllAdjacentGridSpots();
  for (const auto& row : GridAnalysis::ComputeGridData(grid)) {
    for (const Data& data : row) {
      if (Spots* obstacles = ObstacleList(data)) {
        obstacles->push_back(data);
        continue;
      }
      if (!IsValidTarget(data)) continue;
      if (!data.isAccessible) _jailed.push_back(data);
      if (std::ranges::count(around, data.block->blockGridSpot) > 0) _inRange.push_back(data);
      if (data.block->isPriorityTarget) _priority.push_back(data);
      _valid.push_back(data);
    }
  }
}

CraneTargets::Spots* CraneTargets::ObstacleList(const Data& data) {
  if (!RemoteConfigsLoader::powerUpRemoteConfig.craneImprovements || !data.gridItem) return nullptr;
  if (data.block) {
    return data.block->isGlued() && data.block->state() == Block::State::Start ? &_glued : nullptr;
  }
  if (!data.gridItem->HasBlocksLeft()) return nullptr;
  GridItem* item = data.gridItem.Get();
  if (const auto* barrel = dynamic_cast<Barrel*>(item)) return barrel->HidesBlock() ? &_barrels : nullptr;
  if (const auto* ice = dynamic_cast<Ice*>(item)) return ice->HidesBlock() ? &_ices : nullptr;
  if (dynamic_cast<Pinata*>(item)) return &_pinatas;
  return dynamic_cast<Pipe*>(item) ? &_pipes : nullptr;
}

bool CraneTargets::IsValidTarget(const Data& data) {
  return data.block && data.block->state() == Block::State::Start && !data.block->cantTap && !data.isPlayable;
}

std::optional<CraneTarget> CraneTargets::ChooseTargetGridSpot() {
  if (!_priority.empty()) return ChooseAny(_priority);
  if (!_jailed.empty()) return ChooseAny(_jailed);
  std::optional<CraneTarget> target;
  const float chance = RemoteConfigsLoader::powerUpRemoteConfig.chanceOfCraneHelping;
  if (Random::Number(0, 1) <= chance) target = ChooseBestSpot(_inRange);
  if (!target) target = ChooseBestSpot(_obstacles);
  for (const Spots* list : {&_inRange, &_valid, &_obstacles}) {
    if (!target) target = ChooseAny(*list);
  }
  return target;
}

std::optional<CraneTarget> CraneTargets::ChooseBestSpot(const Spots& spots) {
  const std::map<int, int> inTray = GridAnalysis::CountTrayBlockPerCol();
  const auto helps = [&](int color, int least) {
    const auto found = inTray.find(color);
    return found != inTray.end() && (least > 1 ? found->second >= least : found->second == least);
  };
  for (const int least : {2, 1}) {
    for (const Data& data : spots) {
      const std::vector<int> colors =
          data.block ? std::vector<int>{data.colorIndex} : data.gridItem->GetColors();
      const auto best = std::ranges::find_if(colors, [&](int color) { return helps(color, least); });
      if (best != colors.end()) return Reserve(data, *best);
    }
  }
  return {};
}

std::optional<CraneTarget> CraneTargets::ChooseAny(const Spots& spots) {
  if (spots.empty()) return {};
  const Data& data = spots[Random::Int(0, static_cast<int>(spots.size()))];
  if (data.block) return Reserve(data, data.colorIndex);
  const std::vector<int> colors = data.gridItem->GetColors();
  return Reserve(data, colors.empty() ? -1 : colors[Random::Int(0, static_cast<int>(colors.size()))]);
}

CraneTarget CraneTargets::Reserve(const Data& data, int color) {
  if (!data.block) data.gridItem->RemoveColor(color, false);
  return {data, color};
}

}  // namespace quillmoor
