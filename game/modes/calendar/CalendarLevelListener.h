#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Level listener that notifies the bus calendar of how its levels end.
class CalendarLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnWon(const LevelFacts& level) override;
  void OnLost(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;
};

}  // namespace quillmoor
