#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events: won levels of all modes count towards the next pack of cards.
class CardLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnReported(const LevelFacts& level) override;
};

}  // namespace quillmoor
