#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Looks which season of the pass runs now.
class SeasonWakes : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
