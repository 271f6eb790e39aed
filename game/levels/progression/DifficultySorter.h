#pragma once

#include <vector>

#include "game/data/EDesignerDifficulty.h"
#include "game/levels/MapDataGroup.h"

namespace quillmoor {

/// Sorts levels by a template in the remote configuration, which sets the order of easy and hard levels.
class DifficultySorter {
 public:
  /// The k-th level of a difficulty goes where the repeated template has that difficulty for the k-th time.
  /// Levels without a place in the template fill the gaps.
  static std::vector<MapDataGroup> SortDifficulty(const std::vector<MapDataGroup>& shuffledList);
};

}  // namespace quillmoor
