#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that shows the progress of missions that the last level has advanced.
class ShowMissionProgressStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
