#pragma once

#include <optional>

#include "game/modes/treasure/TreasureIslandInstance.h"

namespace quillmoor {

/// The file of the run to the treasure. What it cannot do goes to the log.
class TreasureIslandFile {
 public:
  /// None when there is no file. One that makes no sense is kept beside the next one.
  static std::optional<TreasureIslandInstance> Read();
  static void Write(const TreasureIslandInstance& run);
  static void Delete();
};

}  // namespace quillmoor
