#include "game/data/config/shop/ShopRemoteConfig.h"

#include "game/liveoffers/ZephroLive.h"

namespace quillmoor {

using zephro::ZephroLive;

void ShopRemoteConfig::SetupConfig() {
  if (dynamicShop || coinsPackProductIDs.size() != coinsPackAmounts.size()) return;
  packPrices.emplace();
  for (size_t i = 0; i < coinsPackAmounts.size(); ++i)
    packPrices->emplace(coinsPackProductIDs[i], coinsPackAmounts[i]);
}

void ShopRemoteConfig::SetupDynamicShopPrices() {
  if (!dynamicShop || packPrices) return;
  const auto* coins = ZephroLive::ShopManager().Shop().GetSectionByName("Coins");
  if (!coins) return;
  packPrices.emplace();
  for (const zephro::Product& product : coins->purchasable)
    packPrices->emplace(product.price.GetProductIAPId(), GetCoinAmountFromProduct(product));
}

int ShopRemoteConfig::GetCoinAmountFromProduct(const zephro::Product& product) {
  const auto& items = product.reward.items;
  const auto coins = std::ranges::find(items, COINS_NAME, &zephro::shop::RewardItem::name);
  return coins == items.end() ? 0 : coins->quantity;
}

}  // namespace quillmoor
