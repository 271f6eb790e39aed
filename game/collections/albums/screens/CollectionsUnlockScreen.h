#pragma once

#include "game/ui/View.h"

namespace quillmoor {

/// Cards come into the game. The player's first pack opens when this screen is closed.
class CollectionsUnlockScreen : public View {
  WIRED
 public:
  using View::Hide;
  void Hide() override;
};

}  // namespace quillmoor
