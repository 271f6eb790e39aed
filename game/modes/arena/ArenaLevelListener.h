#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events: ordinary levels bring tickets for the arena, its own levels bring stars.
class ArenaLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnStageWon(const LevelFacts& level) override;
  void OnWon(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;

 protected:
  void Awake() override;
};

}  // namespace quillmoor
