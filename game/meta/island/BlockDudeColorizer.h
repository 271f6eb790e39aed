#pragma once

#include "game/ui/figures/BlockAppearanceController.h"

namespace quillmoor {

/// One of a building's people: in a skin by chance, and some with a hat.
class BlockDudeColorizer : public BlockAppearanceController {
  WIRED
 public:
  BlockDudeColorizer() { randomOnStart = true; }
};

}  // namespace quillmoor
