#pragma once

#include "game/shop/store/AdsForSale.h"
#include "game/ui/MenuWindow.h"

namespace quillmoor {

/// The menu shows a few times a day what the game costs without advertising, and what comes with it.
class NoAdsOffer : public MenuWindow {
  WIRED
 protected:
  bool IsDue() override;
  bool IsStillDue() override { return AdsForSale::CanBeRemoved(); }
  void Show(const PopupParameters& parameters) override;
};

}  // namespace quillmoor
