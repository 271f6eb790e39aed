#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener that reports wins and losses to the `DynamicDifficultyController`, which grades the player.
class DifficultyLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnWon(const LevelFacts& level) override;
  void OnLost(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;
};

}  // namespace quillmoor
