#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Gets the piggy bank ready, as it is configured now.
class PiggyWakes : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
