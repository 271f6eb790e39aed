#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// What the player has found in barrels comes out of a box.
class BarrelRewards : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
