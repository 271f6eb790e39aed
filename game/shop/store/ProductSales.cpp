#include "game/shop/store/ProductSales.h"

#include <algorithm>

#include "game/collections/SeasonPass.h"
#include "game/collections/SeasonPassManager.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/events/gemhunt/GemHuntOffer.h"
#include "game/meta/wheel/SuperSpin.h"
#include "game/shop/endless/EndlessOffersManager.h"
#include "game/shop/lost/TimedEOLOfferManager.h"
#include "game/shop/piggy/PiggyManager.h"
#include "game/shop/store/ShopBundlesData.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

namespace {

using Types = ShopBundlesData::BundleTypes;
using Offer = std::optional<Sale>;

Sale Of(const std::string& id, ShopBundle goods, Seller seller = Seller::Shop) {
  return {.productId = id, .seller = seller, .goods = std::move(goods)};
}

// Products of which there are several: what their ids have in common tells who sells them.

Offer HardOffer(const std::string& id) {
  return Of(id, ShopBundlesData::GetEgpOffer(), Seller::HardOffer);
}
Offer NoAdsOffer(const std::string& id) {
  return Of(id, ShopBundlesData::GetNoAdsOffer());
}

Offer Coins(const std::string& id, float price) {
  auto& config = RemoteConfigsLoader::shopRemoteConfig;
  config.SetupDynamicShopPrices();
  if (!config.packPrices || !config.packPrices->contains(id)) return {};
  ShopBundle goods;
  goods.coinsAmt = RemoteConfigsLoader::dynamicShopRemoteConfig.GetBonusAmount(config.packPrices->at(id));
  goods.price = price;
  return Of(id, std::move(goods));
}
Offer PublishersCoins(const std::string& id) {
  const services::Product* product = services::Tidewell::GetProduct(id);
  return Coins(id, product ? static_cast<float>(product->price) : 0);
}

struct Family {
  const char* part;
  Offer (*find)(const std::string& id);
};
constexpr Family kFamilies[] = {{"quillmoor.eo", &EndlessOffersManager::FindSale},
                                {"quillmoor.noadsbundle", &NoAdsOffer},
                                {"quillmoor.hardoffer", &HardOffer},
                                {"quillmoor.timedoffer", &TimedEOLOfferManager::FindSale},
                                {"quillmoor.shopcoins", &PublishersCoins},
                                {"quillmoor.piggybank", &PiggyManager::FindSale}};

struct CoinPack {
  const char* id;
  float price;
};
constexpr CoinPack kCoinPacks[] = {{"quillmoor.smallcoins", 1.99f},  {"quillmoor.mediumcoins", 7.99f},
                                   {"quillmoor.largecoins", 14.99f}, {"quillmoor.xlargecoins", 29.99f},
                                   {"quillmoor.2xlcoins2", 54.99f},  {"quillmoor.3xlcoins", 99.99f}};

struct Pack {
  const char* id;
  Types type;
};
constexpr Pack kPacks[] = {
    {"quillmoor.starter", Types::Starter},         {"quillmoor.starterbundle", Types::Starter},
    {"quillmoor.minibundle", Types::Mini},         {"quillmoor.masterbundle", Types::Master},
    {"quillmoor.megabundle", Types::Mega},         {"quillmoor.legendarybundle", Types::Legendary},
    {"quillmoor.championbundle", Types::Champion}, {"quillmoor.mediumoffer", Types::Medium},
    {"quillmoor.mediumoffer_rna", Types::Medium},  {"quillmoor.largeoffer", Types::Large},
    {"quillmoor.largeoffer_rna", Types::Large},    {"quillmoor.xloffer", Types::XLarge},
    {"quillmoor.xloffer_rna", Types::XLarge},      {"quillmoor.xloffer_rna_", Types::XLarge}};

Offer SeasonPass(const std::string& id) {
  // The next one begins with the next visit of the menu.
  if (!SeasonPassManager::available() || !SeasonPassManager::current()->available()) return {};
  if (RemoteConfigsLoader::shopRemoteConfig.dynamicShop) {
    if (auto goods = ShopBundlesData::GetShopBundle(Types::PremiumRarivEzor))
      return Of(id, std::move(*goods));
    return {};
  }
  ShopBundle goods;
  goods.rarivEzor = true;
  return Of(id, std::move(goods));
}

Offer Other(const std::string& id) {
  if (id.starts_with("quillmoor.seasonpremium")) return SeasonPass(id);
  ShopBundle goods;
  if (id == "quillmoor.noads") {
    goods.offerNoAds = true;
    return Of(id, std::move(goods));
  }
  if (id == SuperSpin::kProductId) return Of(id, {}, Seller::Wheel);
  if (id == GemHuntOffer::kProductId) return GemHuntOffer::Find();
  return {};
}

}  // namespace

Offer ProductSales::Find(const std::string& productId) {
  for (const Family& family : kFamilies) {
    if (productId.find(family.part) != std::string::npos) return family.find(productId);
  }
  if (const auto* pack = std::ranges::find(kCoinPacks, productId, &CoinPack::id);
      pack != std::end(kCoinPacks))
    return Coins(productId, pack->price);
  if (const auto* pack = std::ranges::find(kPacks, productId, &Pack::id); pack != std::end(kPacks)) {
    auto goods = ShopBundlesData::GetShopBundle(pack->type);
    return goods ? Offer(Of(productId, std::move(*goods))) : Offer();
  }
  return Other(productId);
}

}  // namespace quillmoor
