#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// What the last level has done to the row of wins shows on the play button. The first win brings the
/// explanation.
class WandGrows : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
