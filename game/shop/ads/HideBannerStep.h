#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that hides the ad banner.
class HideBannerStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
