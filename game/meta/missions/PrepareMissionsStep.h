#pragma once

#include "game/ui/MenuStep.h"

namespace quillmoor {

/// Menu step that prepares the missions: restores the saved ones, or starts the first ones for new players
/// and for players who have built without missions so far.
class PrepareMissionsStep : public MenuStep {
  REFLECTED
 public:
  engine::Task<bool> Run(engine::Ref<PopupQueue> queue) override;

 private:
  static void Begin();
  static void StartForExistingPlayers();
};

}  // namespace quillmoor
