#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// The menu asks new players for their name when they come back from their first levels.
class NameQuestion : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
};

}  // namespace quillmoor
