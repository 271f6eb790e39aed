#pragma once

#include "game/core/LevelListener.h"
#include "game/core/PlacementType.h"

namespace quillmoor {

/// Level listener that grants the league's trophies for a won level, together with its coins. The screen of
/// the won level shows them later.
class LeagueLevelListener : public LevelListener {
  REFLECTED
 public:
  /// State of the league just before the last won level.
  struct Standing {
    int score = 0;
    bool hasEnded = false;  // the week was over, so the level's trophies count for the next one
  };
  static const Standing& Before() { return _before; }
  static int TrophiesPerLevel();
  /// Grants a level's trophies, times `multiplier`. Also called for extra trophies, such as those for a
  /// video.
  static void GrantTrophies(PlacementType placement, float multiplier);

  void OnWon(const LevelFacts& level) override;

 private:
  static Standing _before;
};

}  // namespace quillmoor
