#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that initializes the arena.
class InitializeArenaStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
