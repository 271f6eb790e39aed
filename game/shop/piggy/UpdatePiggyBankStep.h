#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that updates the piggy bank to the remote configuration.
class UpdatePiggyBankStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
