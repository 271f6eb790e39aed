#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Won levels turn the winners wheel. Those of the calendar do not count.
class WheelLevels : public LevelListener {
  WIRED
 public:
  void OnReported(const LevelFacts& level) override;
};

}  // namespace quillmoor
