#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Won levels bring tickets for the arena, and its own ones stars.
class ArenaLevels : public LevelListener {
  WIRED
 public:
  void OnStageWon(const LevelFacts& level) override;
  void OnWon(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;

 protected:
  void Awake() override;
};

}  // namespace quillmoor
