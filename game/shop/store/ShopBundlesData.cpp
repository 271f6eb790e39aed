#include "game/shop/store/ShopBundlesData.h"

#include <algorithm>
#include <cctype>

#include "engine/files/Json.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/events/LiveOpManager.h"
#include "game/events/gemhunt/LOGemHunt.h"
#include "game/liveoffers/ZephroLive.h"
#include "game/partner/PartnerEventManager.h"

namespace quillmoor {

using namespace engine;

using Types = ShopBundlesData::BundleTypes;

const std::map<Types, std::string> ShopBundlesData::BundleLocales = {{Types::Medium, "Shop.MediumPack"},
                                                                     {Types::Large, "Shop.LargePack"},
                                                                     {Types::XLarge, "Shop.XLargePack"},
                                                                     {Types::Starter, "Shop.StarterPack"}};

namespace {

ShopBundle Make(int coins, int shuffles, int undos, int extraSpace, int magnets, float hoursOfLives,
                float price, bool isWithoutAds = false) {
  ShopBundle bundle;
  bundle.coinsAmt = coins;
  bundle.shufflesAmt = shuffles;
  bundle.undosAmt = undos;
  bundle.extraSpaceAmt = extraSpace;
  bundle.magnetAmt = magnets;
  bundle.unlimitedLivesAmt = hoursOfLives;
  bundle.price = price;
  bundle.offerNoAds = isWithoutAds;
  return bundle;
}

const std::map<Types, ShopBundle>& OwnBundles() {
  static const std::map<Types, ShopBundle> bundles = {
      // coins, shuffles, undos, extra spaces, magnets, hours of endless lives, price
      {Types::Mini, Make(300, 1, 1, 1, 0, 0, 5.99f)},
      {Types::Starter, Make(200, 1, 1, 0, 1, 2, 1.99f)},
      {Types::Master, Make(1800, 4, 4, 2, 0, 0, 19.99f)},
      {Types::Mega, Make(4000, 8, 8, 4, 0, 6, 39.99f)},
      {Types::Legendary, Make(8000, 20, 20, 12, 0, 12, 79.99f)},
      {Types::Champion, Make(12000, 24, 24, 18, 0, 24, 99.99f)},
      {Types::EGPOffer, Make(300, 1, 1, 1, 0, 2, 4.99f)},
      {Types::Medium, Make(650, 1, 1, 1, 1, 2, 7.99f, true)},
      {Types::Large, Make(1800, 10, 6, 2, 2, 12, 14.99f, true)},
      {Types::XLarge, Make(4000, 24, 6, 8, 8, 24, 29.99f, true)}};
  return bundles;
}

const zephro::Product* FindPack(Types type) {
  const zephro::ShopSections* packs =
      zephro::ZephroLive::GameShop.GetSectionByName(NameOf(ShopBundlesData::EDynamicShopSections::Packs));
  return packs ? packs->GetProduct(NameOf(type)) : nullptr;
}

}  // namespace

std::optional<ShopBundle> ShopBundlesData::GetShopBundle(BundleTypes type) {
  if (RemoteConfigsLoader::shopRemoteConfig.dynamicShop && type != BundleTypes::EGPOffer) {
    const zephro::Product* product = FindPack(type);
    return product ? std::optional(ToShopBundle(*product)) : std::nullopt;
  }
  const auto found = OwnBundles().find(type);
  return found == OwnBundles().end() ? Make(650, 2, 2, 1, 0, 0, 0) : found->second;
}

ShopBundle ShopBundlesData::GetEgpOffer() {
  ShopBundle bundle = OwnBundles().at(BundleTypes::EGPOffer);
  const EGPRemoteConfig& config = RemoteConfigsLoader::EGPRemoteConfig;
  if (!config.egpOfferEnabled) return bundle;
  bundle.coinsAmt = config.egpOfferBundleCoins;
  bundle.shufflesAmt = config.egpOfferBundleShuffle;
  bundle.undosAmt = config.egpOfferBundleUndo;
  bundle.magnetAmt = config.egpOfferBundleMagnet;
  bundle.extraSpaceAmt = config.egpOfferBundleExtraSpace;
  bundle.unlimitedLivesAmt = config.egpOfferBundleLives;
  return bundle;
}

ShopBundle ShopBundlesData::GetNoAdsOffer() {
  struct List {
    std::vector<SerializableReward> list;
    FIELDS(list)
  };
  List rewards;
  const std::string& text = RemoteConfigsLoader::mainMenuNoAdsOfferRemoteConfig.rewards;
  if (!FromJson(R"({"list":)" + text + "}", rewards)) {
    Log::Error("The rewards of the offer without advertising cannot be read: " + text);
  }
  ShopBundle bundle;
  for (const auto& [resource, amount] : rewards.list) bundle.Add(resource, amount);
  bundle.offerNoAds = true;
  return bundle;
}

ShopBundle ShopBundlesData::ToShopBundle(const zephro::Product& product) {
  ShopBundle bundle;
  bundle.productId = product.price.GetProductIAPId();
  for (const auto& [name, quantity] : product.reward.items) SetItem(name, quantity, bundle);
  return bundle;
}

ShopBundle ShopBundlesData::ToShopBundle(const std::vector<zephro::RewardItem>& items) {
  ShopBundle bundle;
  for (auto [name, quantity] : items) {
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    SetItem(name, quantity, bundle);
  }
  return bundle;
}

ShopBundle& ShopBundlesData::SetItem(std::string_view name, int quantity, ShopBundle& bundle) {
  static const std::map<std::string_view, int ShopBundle::*> kCounted = {
      {"coins", &ShopBundle::coinsAmt},   {"shuffle", &ShopBundle::shufflesAmt},
      {"undo", &ShopBundle::undosAmt},    {"extraspace", &ShopBundle::extraSpaceAmt},
      {"magnet", &ShopBundle::magnetAmt}, {"trophies", &ShopBundle::trophiesAmt},
      {"blocks", &ShopBundle::blocksAmt}};
  if (const auto counted = kCounted.find(name); counted != kCounted.end()) {
    bundle.*counted->second = quantity;
  } else if (name == "unlimitedlives") {
    constexpr float kMinutesInHour = 60;
    bundle.unlimitedLivesAmt = static_cast<float>(quantity) / kMinutesInHour;
  } else if (name == "coopevent") {
    if (PartnerEventManager::IsEventInProgress()) bundle.coopTokensAmt = quantity;
  } else if (name == "pickaxes") {
    bundle.pickaxesAmt = LiveOpManager::GetActive<LOGemHunt>() ? quantity : 0;
  } else if (name == "seasonpremium") {
    bundle.rarivEzor = true;
  } else if (name == "noads" || name == "no_ads") {
    bundle.offerNoAds = true;
  } else {
    Log::Error(Format("Unknown reward ID: {}", name));
  }
  return bundle;
}

}  // namespace quillmoor
