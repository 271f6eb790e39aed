#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Shows what the publisher has to say, once after each start.
class ServerMessages : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
