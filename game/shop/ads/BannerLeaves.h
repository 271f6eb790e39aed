#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// The menu has no strip of advertising.
class BannerLeaves : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
