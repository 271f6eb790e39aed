#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that opens the introductions of newly opened timed events, at most `_most` on each visit to the
/// menu.
class EventNews : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  int _priority = 10, _most = 2;
};

}  // namespace quillmoor
