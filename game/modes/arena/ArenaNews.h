#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// Menu step that opens the popup about collecting tickets for the arena.
class ArenaNews : public MenuWindow {
  REFLECTED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
