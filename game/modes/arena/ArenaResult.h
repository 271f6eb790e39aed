#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// Menu step that opens the result of the arena.
class ArenaResult : public MenuWindow {
  REFLECTED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
