#pragma once

#include "game/shop/store/StarterPack.h"
#include "game/ui/MenuPopup.h"

namespace quillmoor {

/// Now and then the menu shows new players their pack, for as long as they can buy it.
class StarterPackOffer : public MenuPopup {
  WIRED
 protected:
  bool IsDue() override;
  bool IsStillDue() override { return !StarterPack::IsBought(); }
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
