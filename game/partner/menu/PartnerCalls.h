#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// One reminder is enough: while that of the partner event waits to be shown, this step of a group keeps
/// those behind it for the next visit.
class PartnerCalls : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
