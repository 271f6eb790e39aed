#include "game/shop/CoinCount.h"

#include "game/shop/ShopManager.h"

namespace quillmoor {

COMPONENT(CoinCount, Component, placementType)
OPERATIONS(CoinCount, OpenShop)

void CoinCount::OpenShop() {
  ShopManager::ShowUIPopupMode(placementType);
}

}  // namespace quillmoor
