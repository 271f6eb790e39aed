#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Won and lost levels count for the timed events. Those of the calendar do not.
class EventLevels : public LevelListener {
  WIRED
 public:
  void OnStarted(const LevelFacts& level) override;
  void OnWon(const LevelFacts& level) override;
  void OnLost(const LevelFacts& level) override;
  void OnContinued(const LevelFacts& level) override;
};

}  // namespace quillmoor
