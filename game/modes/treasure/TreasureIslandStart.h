#pragma once

namespace quillmoor {

struct TreasureIslandInstance;

/// Prepares a run to the treasure: the map, the opponents, and their probabilities of reaching the next
/// stage.
class TreasureIslandStart {
 public:
  static void Prepare(TreasureIslandInstance& run);
};

}  // namespace quillmoor
