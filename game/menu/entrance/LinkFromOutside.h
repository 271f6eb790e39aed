#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// The player has opened the game with a link: the menu shows what it names, when its turn has come.
class LinkFromOutside : public MenuWindow {
  WIRED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
