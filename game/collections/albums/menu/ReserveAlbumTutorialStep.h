#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that reserves the visit for the album tutorial, so that news and offers wait for the next one.
/// The tutorial itself starts later, when no popup is open.
class ReserveAlbumTutorialStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;
};

}  // namespace quillmoor
