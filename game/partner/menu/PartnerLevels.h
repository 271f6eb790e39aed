#pragma once

#include "game/core/LevelListener.h"

namespace quillmoor {

/// Won levels bring tokens for the partner event. Those of the calendar do not.
class PartnerLevels : public LevelListener {
  WIRED
 public:
  void OnWon(const LevelFacts& level) override;
};

}  // namespace quillmoor
