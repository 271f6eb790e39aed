#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Whoever leaves an unfinished gem hunt after its end is offered pickaxes. As the first step of a group of
/// offers this keeps the others for the next visit.
class HuntEnds : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
