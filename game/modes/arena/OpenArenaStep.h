#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// Opens the arena in the menu once the player has all tickets.
class OpenArenaStep : public MenuWindow {
  REFLECTED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
