#include "game/shop/offers/StarterPackOffer.h"

#include "game/core/web/ConnectionManager.h"
#include "game/menu/OfferCadence.h"
#include "game/shop/store/StarterPack.h"

namespace quillmoor {

COMPONENT(StarterPackOffer, MenuPopup)

bool StarterPackOffer::IsDue() {
  return !StarterPack::IsBought() && OfferCadence::CanShowStarterPack() && ConnectionManager::isConnected() &&
         StarterPack::Find();
}

void StarterPackOffer::Show(const PopupParameters& parameters) {
  OfferCadence::ShowStarterPack();
  MenuPopup::Show(parameters);
}

}  // namespace quillmoor
