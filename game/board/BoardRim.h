#pragma once

#include <set>

#include "engine/Scene.h"

namespace quillmoor {

/// A cell of the board: columns from the left, rows from the back.
struct CellPlace {
  int column = 0, row = 0;
  auto operator<=>(const CellPlace&) const = default;
};

/// Builds the wooden rim round any shape of board, with a gate where the front row leads out.
class BoardRim {
 public:
  /// `corner` is the back left corner of cell (0, 0) below the parent; cells are one unit wide.
  static void Build(engine::Ref<engine::SceneObject> parent, engine::Vector3 corner,
                    const std::set<CellPlace>& cells, const std::set<CellPlace>& gates);
};

}  // namespace quillmoor
