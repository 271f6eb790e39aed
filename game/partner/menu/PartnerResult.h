#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// The partner event is over: the player gets what is left of it, and the menu shows it.
class PartnerResult : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
