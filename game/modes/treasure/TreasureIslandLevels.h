#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Won levels of the main road lead to the treasure.
class TreasureIslandLevels : public LevelListener {
  WIRED
 public:
  void OnPreparing(const LevelFacts& level) override;
  void OnWon(const LevelFacts& level) override;
};

}  // namespace quillmoor
