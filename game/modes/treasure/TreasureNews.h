#pragma once

#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// Menu step that offers a run to the treasure, once a day.
class TreasureNews : public MenuWindow {
  REFLECTED
 protected:
  bool IsDue() override;
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
