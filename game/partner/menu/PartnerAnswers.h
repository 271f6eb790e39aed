#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// What the menu tells next hangs on the server's answer about the partner event. A slow one comes later.
class PartnerAnswers : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  float _longest = 2;  // seconds
};

}  // namespace quillmoor
