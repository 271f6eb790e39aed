#include "game/shop/store/PurchaseReports.h"

#include <algorithm>

#include "game/core/CurrencyUsedType.h"
#include "game/data/PlayerProfile.h"
#include "game/flow/AnalyticsUtils.h"
#include "game/shop/kit/Shop.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

namespace {

using Resource = RewardType::Resource;
using Boosters = BoostersController;

PlayerProfile& Profile() {
  return PlayerProfile::Instance();
}

template <BoosterType Type>
int Count() {
  return Profile().boostersController().GetBoosterCount(Type);
}

struct Item {
  Resource resource;
  ItemNameType name;
  int (*balance)();
  bool isPricedAsAWhole = false;
};
constexpr Item kItems[] = {
    {Resource::Coin, ItemNameType::Coin, [] { return Profile().currencyData().coins; }},
    {Resource::Shuffle, ItemNameType::BoosterShuffle, &Count<BoosterType::Shuffle>, true},
    {Resource::Undo, ItemNameType::BoosterUndo, &Count<BoosterType::Undo>, true},
    {Resource::ExtraSpace, ItemNameType::BoosterExtraSpace, &Count<BoosterType::ExtraSpace>, true},
    {Resource::Magnet, ItemNameType::BoosterMagnet, &Count<BoosterType::Magnet>, true},
    {Resource::UnlimitedLives, ItemNameType::UnlimitedLives,
     [] { return Profile().livesController().MinutesRemaining(); }},
    {Resource::Pickaxe, ItemNameType::GemHuntPickaxes, [] { return Profile().currencyData().pickaxes; }},
    {Resource::Pastry_Token, ItemNameType::CoOpTokens,
     [] { return Profile().partnerEventData().eventTokens; }},
    {Resource::Trophy, ItemNameType::Trophy, [] { return Profile().currencyData().trophies; }},
    {Resource::DioramaBlockAmmo, ItemNameType::Blocks, [] { return Profile().dioramaData().blockAmmo; }}};

int LevelNumber() {
  return Profile().levelData().levelNum + 1;
}

services::EventProperties PurchaseContext(const std::string& productId, double price) {
  return {{"coin_balance", Profile().currencyData().coins},
          {"levelNumber", LevelNumber()},
          {"is_payer", Profile().HasPlayerMadePurchase()},
          {"product_id", productId},
          {"amount_usd", price}};
}

/// Products that are the same but for their price count as one.
std::string ReportedId(const std::string& productId) {
  for (const char* family : {"quillmoor.hardoffer", "quillmoor.piggybank"}) {
    if (productId.find(family) != std::string::npos) return family;
  }
  return productId;
}

}  // namespace

void PurchaseReports::TrackShopView(const std::string& placement) {
  AnalyticsUtils::TrackFunnel("ShopFlow", "ShopView", 1,
                              {{"coin_balance", Profile().currencyData().coins},
                               {"level", Profile().levelData().levelNum},
                               {"is_payer", Profile().HasPlayerMadePurchase()},
                               {"placement", placement},
                               {"rv_available", Profile().IsRVAvailable()}});
}

void PurchaseReports::TrackStart(const Sale& sale) {
  const services::Product* product = Shop::GetProduct(sale.productId);
  AnalyticsUtils::TrackFunnel("ShopFlow", "ShopPurchase", 2,
                              PurchaseContext(sale.productId, product ? product->price : 0));
}

void PurchaseReports::TrackPaid(const services::Product& product, const Sale& sale) {
  AnalyticsUtils::TrackFunnel("ShopFlow", "ShopPurchaseConfirm", 3,
                              PurchaseContext(product.id, product.price));
  services::Tidewell::TrackCustomEvent("MadeIAPCustom",
                                       {{"productID", ReportedId(product.id)},
                                        {"levelNumber", LevelNumber()},
                                        {"firstPurchase", !Profile().HasPlayerMadePurchase()},
                                        {"placement", std::string(NameOf(sale.placement))},
                                        {"subPlacement", sale.subPlacement}});
}

void PurchaseReports::ReportItem(const SerializableReward& good, float price) {
  const auto* item = std::ranges::find(kItems, good.resource, &Item::resource);
  if (item == std::end(kItems)) return;
  services::Tidewell::OnItemTransaction(
      {.itemName = std::string(NameOf(item->name)),
       .itemType = good.resource == Resource::Coin ? "hard_currency" : "consumable",
       .units = good.amount,
       .level = ToText(Profile().levelData().levelNum),
       .unitCost = item->isPricedAsAWhole ? price : price / static_cast<float>(good.amount),
       .currencyUsed = std::string(NameOf(CurrencyUsedType::iap)),
       .balance = item->balance(),
       .iapLocalCurrency = "usd",
       .placement = std::string(NameOf(PlacementType::Shop))});
}

}  // namespace quillmoor
