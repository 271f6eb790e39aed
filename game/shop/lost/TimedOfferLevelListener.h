#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events that counts the losses, after which a timed offer may come.
class TimedOfferLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnLost(const LevelFacts& level) override;
};

}  // namespace quillmoor
