#pragma once

#include "game/shop/store/AdsForSale.h"
#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Before the first ad between levels the menu asks whether the player wants any.
class NoAdsBeforeLevel : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
  bool IsStillDue() override { return AdsForSale::CanBeRemoved(); }
};

}  // namespace quillmoor
