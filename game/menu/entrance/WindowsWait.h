#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// No window opens over badges that still count up what has flown to them. Without a window the player goes
/// on at once.
class WindowsWait : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
