#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that shows the rewards found in barrels, which come out of a box.
class ShowBarrelRewardsStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
