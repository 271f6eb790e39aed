#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that waits a moment for the server's response about the partner event, because the next menu
/// steps depend on it. A later response is handled when it comes.
class AwaitPartnerEventStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  float _longest = 2;  // seconds
};

}  // namespace quillmoor
