#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that ends the partner event: grants and shows its remaining rewards.
class PartnerResult : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
