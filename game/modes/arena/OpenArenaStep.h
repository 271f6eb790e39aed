#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// Menu step that opens the arena once the player has all tickets.
class OpenArenaStep : public MenuWindow {
  REFLECTED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
