#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events: reports to the bus calendar how its levels end.
class CalendarLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnWon(const LevelFacts& level) override;
  void OnLost(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;
};

}  // namespace quillmoor
