#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events: each won level of the main progression leads a stage closer to the treasure.
class TreasureIslandLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnPreparing(const LevelFacts& level) override;
  void OnWon(const LevelFacts& level) override;
};

}  // namespace quillmoor
