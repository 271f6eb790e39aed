#include "game/liveoffers/shop/ShopManager.h"

#include "engine/Names.h"
#include "engine/Record.h"
#include "game/liveoffers/ZephroLiveSettings.h"
#include "game/liveoffers/download/UrlHandlers.h"
#include "game/liveoffers/reports/AnalyticsTracker.h"

namespace zephro::shop {

using namespace engine;

namespace {

/// Some lists name goods by their path: "DFI.Coins" and "DFI.Booster.Undo" are "coins" and "booster".
std::string PlainName(const std::string& name) {
  constexpr std::string_view kPath = "DFI.";
  if (!name.starts_with(kPath)) return name;
  std::string plain = name.substr(kPath.size());
  plain.resize(std::min(plain.size(), plain.find('.')));
  return InSmallLetters(plain);
}

}  // namespace

Task<> ShopManager::Init() {
  co_await CancelledBy(Life());
  _loaded = co_await ConfigLoader::Load(ShopUrlHandler::GetURL(), _cache, ZephroLiveSettings::ShopConfig(),
                                        "sections");
  GameShop shop;
  FromJsonValue(_loaded.json, shop);
  SetShop(std::move(shop));
  AnalyticsTracker::TrackShopConfigStatus(_loaded.response, _shop.id);
}

void ShopManager::SetShop(GameShop shop) {
  for (ShopSections& section : shop.sections) {
    for (Product& product : section.purchasable) {
      for (RewardItem& item : product.reward.items) item.name = PlainName(item.name);
    }
  }
  _shop = std::move(shop);
}

}  // namespace zephro::shop
