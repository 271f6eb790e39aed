#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// The wand of a player who knows the former one has learned to grow by tiers.
class WandNews : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
};

}  // namespace quillmoor
