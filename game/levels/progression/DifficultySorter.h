#pragma once

#include <vector>

#include "game/data/EDesignerDifficulty.h"
#include "game/levels/MapDataGroup.h"

namespace quillmoor {

/// Puts levels into an order in which easy and hard ones follow each other as the publisher's template says.
class DifficultySorter {
 public:
  /// The k-th level of a difficulty goes where the repeated template has that difficulty for the k-th time.
  /// Whatever the template has no place for fills the gaps.
  static std::vector<MapDataGroup> SortDifficulty(const std::vector<MapDataGroup>& shuffledList);
};

}  // namespace quillmoor
