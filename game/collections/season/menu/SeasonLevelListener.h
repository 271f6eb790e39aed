#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events: won levels add keys to the season pass.
class SeasonLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnWon(const LevelFacts& level) override;
};

}  // namespace quillmoor
