#include "game/levels/MapData.h"

#include <utility>

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/levels/ProgressionRemoteConfig.h"
#include "game/levels/format/BusData.h"

namespace quillmoor {

MapData::MapData() = default;
MapData::~MapData() = default;

void MapData::SwapNearbyBlocks(int count, int range) {
  _swapCount = count;
  _swapRange = range;
}

MapData::Mechanic MapData::mechanics() const {
  static constexpr std::pair<std::string_view, Mechanic> kParts[] = {
      {"Barrel", Mechanic::Barrel},  {"PipeDown", Mechanic::Pipe},
      {"PipeLeft", Mechanic::Pipe},  {"PipeRight", Mechanic::Pipe},
      {"PipeUp", Mechanic::Pipe},    {"PinDown", Mechanic::Pin},
      {"PinLeft", Mechanic::Pin},    {"PinRight", Mechanic::Pin},
      {"PinUp", Mechanic::Pin},      {"Ice", Mechanic::Ice},
      {"Key", Mechanic::LockAndKey}, {"BlockGlued", Mechanic::Glue},
      {"Pinata", Mechanic::Pinata},  {"LineBlast", Mechanic::LineBlast},
      {"Crane", Mechanic::Crane},    {"Propeller", Mechanic::Propeller},
  };
  if (!_cachedMechanicFlags) {
    Mechanic flags = Mechanic::None;
    for (const auto& [part, mechanic] : kParts) {
      if (map.ContainsTileWithName(part)) flags = flags | mechanic;
    }
    _cachedMechanicFlags = flags;
  }
  return *_cachedMechanicFlags;
}

bool MapData::HasMechanics(Mechanic mask) const {
  return (mechanics() & mask) == mask;
}

namespace {
bool UsesDesignerDifficulty() {
  return RemoteConfigsLoader::progressionRemoteConfig.winStreakLoopLevelsEnabled;
}
}  // namespace

bool MapData::IsStageEasy() const {
  return UsesDesignerDifficulty() ? stageDifficulty == EDesignerDifficulty::Easy : !isHard && !isSuperHard;
}
bool MapData::IsStageMedium() const {
  return UsesDesignerDifficulty() && stageDifficulty == EDesignerDifficulty::Medium;
}
bool MapData::IsStageHard() const {
  return UsesDesignerDifficulty() ? stageDifficulty == EDesignerDifficulty::Hard : isHard;
}
bool MapData::IsStageSuperHard() const {
  return UsesDesignerDifficulty() ? stageDifficulty == EDesignerDifficulty::SuperHard : isSuperHard;
}

}  // namespace quillmoor
