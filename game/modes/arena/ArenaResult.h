#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// The menu shows how the arena has ended.
class ArenaResult : public MenuWindow {
  REFLECTED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
