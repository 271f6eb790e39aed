#pragma once

#include "game/shop/piggy/Piggy.h"
#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Menu popup that reminds players with few coins that their piggy bank is full.
class PiggyReminder : public MenuPopup {
  REFLECTED
 protected:
  bool IsDue() override { return PiggyOffer::CanShowPiggy(); }
  PopupParameters Parameters() override {
    return Piggy::CreateParametersForReminder(PiggyOffer::PiggyTriggerLocation::FullPiggy);
  }
};

}  // namespace quillmoor
