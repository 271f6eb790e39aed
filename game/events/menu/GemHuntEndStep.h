#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that returns true if a gem hunt has ended unfinished: the player will be offered pickaxes on
/// leaving it. As the first step of a group of offers, it keeps the others for the next visit.
class GemHuntEndStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
