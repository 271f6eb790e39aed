#pragma once

#include "engine/Fields.h"

namespace quillmoor {

/// Walls that close the corner between two of them.
class DiagonalWallsRemoteConfig {
 public:
  bool diagonalWallsEnabled = false;
  FIELDS(diagonalWallsEnabled)
};

}  // namespace quillmoor
