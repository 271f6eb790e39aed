#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// The menu shows how the arena has ended.
class ArenaResult : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
