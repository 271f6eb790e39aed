#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that chooses the running album, and marks its tab if the star chest is full.
class UpdateAlbumStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
