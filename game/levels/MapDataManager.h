#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/levels/MapData.h"
#include "game/levels/MapDataGroup.h"

namespace quillmoor {

/// Reads stages when they are first needed, keeps them, and tells what a level holds. Stages that cannot be
/// read are left out of all answers.
class MapDataManager {
 public:
  static constexpr std::string_view BARREL_NAME = "Barrel", ICE_NAME = "Ice", LOCK_NAME = "Lock",
                                    PIN_NAME = "Pin", GLUE_NAME = "BlockGlued", PINATA_NAME = "Pinata";
  using Stages = std::vector<std::shared_ptr<const MapData>>;
  using Mechanic = MapData::Mechanic;

  /// Forgets all stages.
  static void Setup();
  static Stages GetMapData(const MapDataGroup& group);
  /// Reads the stages of the next level ahead of time and forgets all others.
  static void LoadMapData(const MapDataGroup& group);

  /// Some stage holds all of them.
  static bool ContainsMechanic(const MapDataGroup& group, Mechanic mechanic);
  static int NumberOfStagesWithMechanic(const MapDataGroup& group, Mechanic mechanic);
  /// By the stage's place in the level; stages without barrels are missing.
  static std::map<int, int> StageBarrelsCount(const MapDataGroup& group);
  static int NumberOfElementsInLevel(const MapDataGroup& group, Mechanic mechanic, std::string_view tileName);
  static int NumberOfBlocksInLevel(const MapDataGroup& group);
  // The same in so many levels from the player's next one on.
  static int NumberOfElementsInXLevels(int levels, Mechanic mechanic, std::string_view tileName);
  static int NumberOfBlocksInXLevels(int levels);
  static bool IsBusInXLevels(int levels);

  // Of the level that the player plays next; false until the publisher's values are known.
  static bool IsCurrentLevelHard();
  static bool IsCurrentLevelSuperHard();
  /// Its stages with barrels, from 0.
  static std::vector<int> CurrentStagesWithBarrels();

 private:
  /// Null when it cannot be read.
  static std::shared_ptr<const MapData> Get(const std::string& address);

  static inline std::map<std::string, std::shared_ptr<const MapData>> _loadedMaps;
};

}  // namespace quillmoor
