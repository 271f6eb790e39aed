#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Won levels bring keys for the season pass.
class SeasonLevels : public LevelListener {
  WIRED
 public:
  void OnWon(const LevelFacts& level) override;
};

}  // namespace quillmoor
