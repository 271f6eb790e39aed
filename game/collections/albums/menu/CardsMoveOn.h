#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// The won level counts for the next pack of cards. When it was the last one, the pack opens.
class CardsMoveOn : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
