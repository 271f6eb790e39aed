#pragma once

#include <optional>

#include "game/core/time/PutAside.h"
#include "game/modes/treasure/TreasureIslandInstance.h"

namespace quillmoor {

/// The run to the treasure, and others that ended by a clock that may have been wrong.
struct SavedTreasureIsland : TreasureIslandInstance {
  PutAside<TreasureIslandInstance> otherRuns;
  MORE_FIELDS(TreasureIslandInstance, otherRuns)
};

/// Their file. What it cannot do goes to the log.
class TreasureIslandFile {
 public:
  /// None when there is no file. One that makes no sense is kept beside the next one.
  static std::optional<SavedTreasureIsland> Read();
  static void Write(const SavedTreasureIsland& saved);
  static void Delete();
};

}  // namespace quillmoor
