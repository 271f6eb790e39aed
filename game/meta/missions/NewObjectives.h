#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// The missions that have changed in the last level show their progress.
class NewObjectives : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
