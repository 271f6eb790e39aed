#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Initializes the arena when the player enters the menu.
class InitializeArenaStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
