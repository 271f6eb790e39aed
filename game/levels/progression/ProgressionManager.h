#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/core/SingletonBehaviour.h"
#include "game/levels/MapDataGroupList.h"

namespace quillmoor {

/// Decides which level comes next: first all of the ordered list, then the looping one again and again.
class ProgressionManager : public SingletonBehaviour<ProgressionManager> {
  WIRED
 public:
  static constexpr const char* fallbackOrderedProgression = "Fallback_progression";
  static constexpr const char* fallbackLoopingProgression = "Fallback_looping";
  using Levels = std::vector<MapDataGroup>;

  /// Takes the lists that the publisher names. Whoever asks earlier gets the game's own.
  engine::Task<> Init();
  bool initialized = false;

  const MapDataGroupList& GetOrderedProgression();
  const MapDataGroupList& GetLoopingProgression();
  /// What the player plays next, the publisher's swaps included.
  MapDataGroup GetCurrentLevel();
  /// How far the player has come in the ordered list. Old saves know only the number of the level.
  int GetLastOrdinalLevelNumber();
  /// 0 within the ordered list, 1 for the first level after it.
  int GetLoopedLevelNumber();

  /// The ordered level, or, beyond the last one, the looping level for a number that goes on growing.
  static MapDataGroup GetLoopedLevelMapDataGroup(int unloopedLevelNumber, int loopedLevelNumber,
                                                 const Levels& levelList, const Levels& levelListLoop);
  /// Counted like `GetLastOrdinalLevelNumber`, which is the current level; beyond the ordered list the loop
  /// follows.
  MapDataGroup GetLoopedLevelMapDataGroupForIndex(int levelIndex);
  /// The same one all day.
  MapDataGroup GetBusCalendarLevelMapDataGroup() const;
  MapDataGroup GetAllStarArenaLevelMapDataGroup() const;

  /// It holds something that its own first levels still have to teach this player.
  static bool MapHasNewMechanic(const MapDataGroup& level);

 private:
  void CheckFallbackProgression();
  void ProcessLoopProgression();
  MapDataGroup CheckSwap(MapDataGroup level);

  std::string _busCalendarLevelsProgression = "BusCalendar";
  std::shared_ptr<MapDataGroupList> _defaultSet, _defaultSetLoop;
};

}  // namespace quillmoor
