#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Once the menu is quiet, a feature may introduce itself.
class Lesson : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
