#pragma once

#include "game/shop/store/AdsForSale.h"
#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// After an ad between levels the menu asks now and then whether the player wants more of them.
class NoAdsAfterLevel : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
  bool IsStillDue() override { return AdsForSale::CanBeRemoved(); }
};

}  // namespace quillmoor
