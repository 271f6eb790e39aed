#include "game/data/config/shop/DynamicShopRemoteConfig.h"

#include <algorithm>
#include <cstdint>
#include <limits>

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/liveoffers/ZephroLive.h"

namespace quillmoor {

bool DynamicShopRemoteConfig::IsFirstTimeBonusEnabled() const {
  return RemoteConfigsLoader::shopRemoteConfig.dynamicShop && enabled &&
         zephro::ZephroLive::ShopManager().Shop().name == storeName && bonusCoinsPercentage > 0;
}

int DynamicShopRemoteConfig::GetBonusAmount(int amt) const {
  if (!IsFirstTimeBonusEnabled()) return amt;
  const int64_t whole = amt + int64_t{amt} * bonusCoinsPercentage / 100;
  return static_cast<int>(std::min<int64_t>(whole, std::numeric_limits<int>::max()));
}

}  // namespace quillmoor
