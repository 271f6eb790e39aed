#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Finds out, while the player is in the menu, how much advertising suits them.
class AdValues : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
