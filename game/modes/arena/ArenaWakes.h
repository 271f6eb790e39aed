#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// The arena takes its place in the menu.
class ArenaWakes : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
