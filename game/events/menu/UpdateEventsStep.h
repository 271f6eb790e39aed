#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that brings the timed events up to date. A level that was never finished, for example because
/// the game was closed, counts as lost.
class UpdateEventsStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
