#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that fills the bar of the winners wheel, and opens the wheel for each earned spin.
class SpinWheelStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
