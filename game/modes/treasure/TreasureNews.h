#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// Once a day the menu offers a run to the treasure by itself.
class TreasureNews : public MenuWindow {
  REFLECTED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
