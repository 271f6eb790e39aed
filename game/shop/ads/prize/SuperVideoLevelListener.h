#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events: counts finished levels towards the next prize for a video, except those of the
/// calendar.
class SuperVideoLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnReported(const LevelFacts& level) override;
};

}  // namespace quillmoor
