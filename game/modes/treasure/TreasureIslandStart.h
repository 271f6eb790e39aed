#pragma once

namespace quillmoor {

struct TreasureIslandInstance;

/// What a run to the treasure begins with: the way, the other players, and how well they get on.
class TreasureIslandStart {
 public:
  static void Prepare(TreasureIslandInstance& run);
};

}  // namespace quillmoor
