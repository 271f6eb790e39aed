#include "game/shop/store/StarterPackPopup.h"

#include "game/shop/kit/Shop.h"
#include "game/shop/store/ShopBundlesData.h"
#include "game/shop/store/StarterPack.h"

namespace quillmoor {

COMPONENT(StarterPackPopup, BundlePopup, _worth)

void StarterPackPopup::Show(bool isInstant) {
  Popup::Show(isInstant);
  const auto bundle = ShopBundlesData::GetShopBundle(ShopBundlesData::BundleTypes::Starter);
  if (!bundle || !Shop::GetProduct(StarterPack::kProductId)) return Hide();  // it has gone since it was due
  Offer({.productId = StarterPack::kProductId, .goods = *bundle, .placement = IAPPlacementType::Popup},
        1 - 1 / _worth);
}

}  // namespace quillmoor
