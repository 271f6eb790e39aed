#pragma once

#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// The menu shows how the player's league week has ended.
class LeagueResult : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
};

}  // namespace quillmoor
