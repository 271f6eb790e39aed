#include "game/shop/offers/StarterPackOffer.h"

#include "game/core/web/ConnectionManager.h"
#include "game/menu/OfferCadence.h"
#include "game/shop/kit/Shop.h"
#include "game/shop/store/ShopBundlesData.h"
#include "game/shop/store/StarterPack.h"

namespace quillmoor {

COMPONENT(StarterPackOffer, MenuPopup)

bool StarterPackOffer::IsDue() {
  return !StarterPack::IsBought() && OfferCadence::CanShowStarterPack() && ConnectionManager::isConnected() &&
         Shop::GetProduct(StarterPack::kProductId) &&
         ShopBundlesData::GetShopBundle(ShopBundlesData::BundleTypes::Starter);
}

void StarterPackOffer::Show(const PopupParameters& parameters) {
  OfferCadence::ShowStarterPack();
  MenuPopup::Show(parameters);
}

}  // namespace quillmoor
