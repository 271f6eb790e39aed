#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Ends a run to the treasure whose time is over, or whose level the player has left.
class TreasureRunEnds : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  engine::Task<bool> PayTreasure();
};

}  // namespace quillmoor
