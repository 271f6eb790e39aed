#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that starts `CPMManager`, which decides how many ads the player sees.
class AdFrequencyStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
