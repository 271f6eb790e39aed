#pragma once

#include <compare>

namespace quillmoor {

/// A cell of the board: columns from the left, rows from the back.
struct CellPlace {
  int column = 0, row = 0;
  auto operator<=>(const CellPlace&) const = default;
};

}  // namespace quillmoor
