#include "game/shop/offers/BoosterSale.h"

#include "game/menu/OfferCadence.h"

namespace quillmoor {

COMPONENT(BoosterSale, MenuPopup)

bool BoosterSale::IsDue() {
  return OfferCadence::AllowBoosterPopupToShow();
}

}  // namespace quillmoor
