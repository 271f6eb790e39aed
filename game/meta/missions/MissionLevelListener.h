#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events that reports progress to the missions.
class MissionLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnStarted(const LevelFacts& level) override;
  void OnWon(const LevelFacts& level) override;
  void OnGivenUp(const LevelFacts& level) override;
};

}  // namespace quillmoor
