#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that shows on the play button how the last level has changed the win streak. After the first
/// win, it opens the explanation.
class ShowWinStreakStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
