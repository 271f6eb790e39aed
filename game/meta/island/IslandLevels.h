#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Blocks that the player sends off are building material for the island. It counts for one level only.
class IslandLevels : public LevelListener {
  WIRED
 public:
  void OnStarted(const LevelFacts& level) override;
  void OnWon(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;
};

}  // namespace quillmoor
