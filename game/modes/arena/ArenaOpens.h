#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// All tickets are there, and the arena opens.
class ArenaOpens : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
