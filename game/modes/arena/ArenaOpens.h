#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// All tickets are there, and the arena opens.
class ArenaOpens : public MenuWindow {
  WIRED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
