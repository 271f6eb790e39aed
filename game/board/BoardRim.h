#pragma once

#include <array>
#include <set>

#include "engine/Scene.h"
#include "game/core/CellPlace.h"

namespace quillmoor {

/// Builds the wooden rim round any shape of board, with a gate where the front row leads out.
class BoardRim {
 public:
  /// The colour of walls where nobody chooses another.
  static constexpr engine::Colour kWood{0.949f, 0.6f, 0.294f, 1};

  /// `corner` is the back left corner of cell (0, 0) below the parent; cells are one unit wide.
  static void Build(engine::Ref<engine::SceneObject> parent, engine::Vector3 corner,
                    const std::set<CellPlace>& cells, const std::set<CellPlace>& gates,
                    engine::Colour colour = kWood);

  /// A wall in an area of two by two cells without floor belongs to the land around the board; narrower ones
  /// stand on it. Tells which cells around the wall have no floor, from the far left one clockwise: walls,
  /// exits and whatever is off the map.
  static bool LiesBeyond(const std::array<bool, 8>& isFloorless);
};

}  // namespace quillmoor
