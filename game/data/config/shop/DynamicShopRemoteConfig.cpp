#include "game/data/config/shop/DynamicShopRemoteConfig.h"

#include <cstdint>

#include "engine/Arithmetic.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/shop/ShopRemoteConfig.h"
#include "game/liveoffers/ZephroLive.h"

namespace quillmoor {

bool DynamicShopRemoteConfig::IsFirstTimeBonusEnabled() const {
  return RemoteConfigsLoader::shopRemoteConfig.dynamicShop && enabled &&
         zephro::ZephroLive::ShopManager().Shop().name == storeName && bonusCoinsPercentage > 0;
}

int DynamicShopRemoteConfig::GetBonusAmount(int amt) const {
  if (!IsFirstTimeBonusEnabled()) return amt;
  return engine::ClampToInt32(amt + int64_t{amt} * bonusCoinsPercentage / 100);
}

}  // namespace quillmoor
