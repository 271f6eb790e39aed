#pragma once

#include "game/ui/figures/BlockAppearanceController.h"

namespace quillmoor {

/// Gives an inhabitant of a building a random skin, and sometimes a hat.
class BlockDudeColorizer : public BlockAppearanceController {
  REFLECTED
 public:
  BlockDudeColorizer() { randomOnStart = true; }
};

}  // namespace quillmoor
