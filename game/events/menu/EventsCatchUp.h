#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// The timed events learn how late it is. A level that was left in the middle, say with the game, is lost for
/// them.
class EventsCatchUp : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
