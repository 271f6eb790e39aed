#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that counts a won level towards the next pack of cards, and opens the pack when it is due.
class OpenCardPackStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
