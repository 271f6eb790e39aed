#pragma once

#include "game/shop/piggy/Piggy.h"
#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// A player who is short of coins is told that the piggy bank is full.
class PiggyReminder : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override { return PiggyOffer::CanShowPiggy(); }
  PopupParameters Parameters() override {
    return Piggy::CreateParametersForReminder(PiggyOffer::PiggyTriggerLocation::FullPiggy);
  }
};

}  // namespace quillmoor
