#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Levels that end bring the next prize for a video nearer.
class SuperVideoLevels : public LevelListener {
  WIRED
 public:
  void OnReported(const LevelFacts& level) override;
};

}  // namespace quillmoor
