#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// The menu tells that some boosters cost less for a few hours.
class BoosterSale : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
};

}  // namespace quillmoor
