#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Listener for level events: won levels bring tokens for the partner event, except those of the calendar.
class PartnerLevelListener : public LevelListener {
  REFLECTED
 public:
  void OnWon(const LevelFacts& level) override;
};

}  // namespace quillmoor
