#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// Once a day the menu shows how the endless offer goes on.
class EndlessOffer : public MenuWindow {
  WIRED
 protected:
  bool IsDue() override;
  PopupParameters Parameters() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
