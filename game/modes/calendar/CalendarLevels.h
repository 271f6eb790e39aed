#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Tells the bus calendar how its buses end.
class CalendarLevels : public LevelListener {
  WIRED
 public:
  void OnWon(const LevelFacts& level) override;
  void OnLost(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;
};

}  // namespace quillmoor
