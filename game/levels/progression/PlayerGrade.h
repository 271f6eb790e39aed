#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// The player's grade follows the results: see `DynamicDifficultyController`.
class PlayerGrade : public LevelListener {
  WIRED
 public:
  void OnWon(const LevelFacts& level) override;
  void OnLost(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;
};

}  // namespace quillmoor
