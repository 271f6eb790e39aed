#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that applies the remote configuration to the piggy bank.
class UpdatePiggyBankStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
