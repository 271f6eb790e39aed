#pragma once

#include "game/shop/endless/SpecialSalePanel.h"

namespace quillmoor {

/// One card below the other, the player's next one on top. It has no end when steps come again and again.
class SpecialSalePanel_Vertical : public SpecialSalePanel {
  WIRED
 protected:
  Place PlaceOf(int card, int step) const override;
  Place PlaceOfEnd(int step) const override;

 private:
  float _cardHeight = 306;
};

}  // namespace quillmoor
