#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that updates which season of the pass runs.
class UpdateSeasonStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
