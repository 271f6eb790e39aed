#include "game/data/config/shop/ShopRemoteConfig.h"

namespace quillmoor {

void ShopRemoteConfig::SetupConfig() {
  if (dynamicShop || coinsPackProductIDs.size() != coinsPackAmounts.size()) return;
  packPrices.emplace();
  for (size_t i = 0; i < coinsPackAmounts.size(); ++i)
    packPrices->emplace(coinsPackProductIDs[i], coinsPackAmounts[i]);
}

}  // namespace quillmoor
