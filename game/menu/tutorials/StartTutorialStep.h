#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that starts a tutorial once all popups are closed.
class StartTutorialStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
