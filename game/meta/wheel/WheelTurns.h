#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// The winners wheel's bar fills, and the wheel opens for each spin that was earned.
class WheelTurns : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
