#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that delays queued popups until the badges have finished counting. If no popup is queued, it
/// does not wait.
class AwaitBadgesStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
