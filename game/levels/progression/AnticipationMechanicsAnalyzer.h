#pragma once

#include <optional>
#include <vector>

#include "game/levels/MapData.h"

namespace quillmoor {

class MapDataGroupList;

/// Knows which level of a list is the first with a new thing on its board, and so what the player meets next.
class AnticipationMechanicsAnalyzer {
 public:
  struct NewMechanicUnlockData {
    MapData::Mechanic mechanic;
    int startLevel;  // where the one before was new; 0 for the first
    int endLevel;    // where this one is new
  };

  /// Reads the levels until it has met everything. What no level holds is told in the log.
  explicit AnticipationMechanicsAnalyzer(const MapDataGroupList& progression);

  /// What comes next after that level; none after the last new thing.
  std::optional<NewMechanicUnlockData> TryGetCurrentMechanicUnlockData(int currentLevel) const;
  bool DoesLevelContainTutorialMechanic(int level) const;
  /// Tells the publisher that the player has won the last level without a new thing.
  void TrackNewMechanicUnlockedAnalytics(int levelBeforeUnlock) const;

 private:
  std::vector<NewMechanicUnlockData> _mechanicUnlockData;
};

}  // namespace quillmoor
