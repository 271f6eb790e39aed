#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that returns true if a gem hunt has ended unfinished and the player will be offered pickaxes
/// when closing it. This is the first step of a group of offers, and postpones the others to the next visit
/// to the menu.
class GemHuntEndStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
