#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events: counts won levels for the winners wheel, except those of the calendar.
class WheelLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnReported(const LevelFacts& level) override;
};

}  // namespace quillmoor
