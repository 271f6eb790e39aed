#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Full sets, a full album, its end, and the beginning of the next one.
class AlbumNews : public MenuStep {
  WIRED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
