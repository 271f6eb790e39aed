#pragma once

#include <set>

#include "game/core/CellPlace.h"

namespace quillmoor {

class Grid;

/// A stage that is built anew shows itself with a wave: what stands on it hops, row after row, and what was
/// not there before grows out of the floor.
class GridBounceAnimation {
 public:
  /// The places on which something stands.
  static std::set<CellPlace> TakenPlaces(const Grid& grid);
  static void Play(const Grid& grid, const std::set<CellPlace>& takenBefore);
  /// Seconds until all stand still.
  static float Length(const Grid& grid);
};

}  // namespace quillmoor
