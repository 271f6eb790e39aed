#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Level listener that moves the player one stage closer to the treasure for each won level of the main
/// progression.
class TreasureIslandLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnPreparing(const LevelFacts& level) override;
  void OnWon(const LevelFacts& level) override;
};

}  // namespace quillmoor
