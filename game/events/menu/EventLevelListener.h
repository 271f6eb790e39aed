#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener that passes level events on to the timed events, except for levels of the bus calendar.
class EventLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnStarted(const LevelFacts& level) override;
  void OnWon(const LevelFacts& level) override;
  void OnLost(const LevelFacts& level) override;
  void OnContinued(const LevelFacts& level) override;
};

}  // namespace quillmoor
