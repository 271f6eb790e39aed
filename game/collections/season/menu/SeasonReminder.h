#pragma once

#include "game/collections/season/SeasonOffer.h"
#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// A player who has just reached certain tiers sees what the paid track would bring.
class SeasonReminder : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override { return SeasonOffer::CanShowReminder(); }
  bool IsStillDue() override { return IsDue(); }
};

}  // namespace quillmoor
