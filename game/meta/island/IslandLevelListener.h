#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events: until missions are unlocked, builds the island with the blocks of a won level.
/// Discards those of a lost one.
class IslandLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnStarted(const LevelFacts& level) override;
  void OnWon(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;
};

}  // namespace quillmoor
