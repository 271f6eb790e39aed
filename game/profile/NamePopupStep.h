#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Menu popup that asks new players for their name when they return from their first levels.
class NamePopupStep : public MenuPopup {
  REFLECTED
 protected:
  bool IsDue() override;
};

}  // namespace quillmoor
