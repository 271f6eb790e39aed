#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// The album is chosen, and its place on the menu tells whether the star chest is full.
class CardsWake : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
