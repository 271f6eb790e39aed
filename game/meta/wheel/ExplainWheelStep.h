#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that explains the bar of the winners wheel once.
class ExplainWheelStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  float _delay = 0.7f;  // seconds until the menu's buttons have come in
};

}  // namespace quillmoor
