#pragma once

namespace quillmoor {

/// A race over several levels to an island. Switched off until it is built.
class TreasureIslandManager {
 public:
  /// The next level counts for it.
  static bool IsTreasureIslandLevel() { return false; }
};

}  // namespace quillmoor
