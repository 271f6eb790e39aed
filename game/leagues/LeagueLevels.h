#pragma once

#include "game/core/LevelListener.h"
#include "game/core/PlacementType.h"

namespace quillmoor {

/// What each won level brings for the league. The player has its trophies as soon as its coins; the screen of
/// the won level shows them later.
class LeagueLevels : public LevelListener {
  WIRED
 public:
  /// Before the level that was won last.
  struct Standing {
    int score = 0;
    bool hasEnded = false;  // the trophies wait for the next week
  };
  static const Standing& Before() { return _before; }
  static int TrophiesPerLevel();
  /// Once more, or in part, such as for a video.
  static void PayTrophies(PlacementType placement, float multiplier);

  void OnWon(const LevelFacts& level) override;

 private:
  static Standing _before;
};

}  // namespace quillmoor
