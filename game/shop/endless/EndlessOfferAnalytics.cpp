#include "game/shop/endless/EndlessOfferAnalytics.h"

#include "engine/files/Json.h"
#include "game/data/AnalyticsUtils.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/shop/EndlessOffersMainRemoteConfig.h"
#include "game/shop/kit/Shop.h"

namespace quillmoor {

using namespace engine;

namespace {

using Offer = EndlessOffersRemoteConfig;
using Step = SpecialSaleItemInfo;
using services::EventProperties;

EventProperties Context(const Offer& offer, PurchaseType type) {
  PlayerProfile& profile = PlayerProfile::Instance();
  const bool isColumn =
      RemoteConfigsLoader::endlessOffersMainRemoteConfig.type == EndlessOfferPanelType::Vertical;
  return {{"step_type", std::string(NameOf(type))},
          {"coin_balance", profile.currencyData().coins},
          {"is_payer", profile.HasPlayerMadePurchase()},
          {"offer_id", offer.offerId},
          {"offer_name", offer.offerName},
          {"offer_file_name", offer.offerImage},
          {"offer_type", isColumn ? "endless_offer_vertical" : "endless_offer_snake"},
          {"trigger", offer.trigger.empty() ? std::string() : offer.trigger.front()},
          {"levelNumber", profile.levelData().levelNum + 1}};
}

void AddDates(const Offer& offer, EventProperties& context) {
  context.push_back({"start_date", offer.startDate});
  context.push_back({"end_date", offer.endDate});
}

/// Returns the rewards as JSON, such as {"type_1":0,"amount_1":100}.
std::string GetStringItems(const Step& step) {
  JsonObject items;
  int number = 0;
  for (const Reward& reward : step.AsReward().AsList()) {
    if (!reward.type) continue;
    ++number;
    items.push_back({Format("type_{}", number), static_cast<int>(reward.type->resource)});
    items.push_back({Format("amount_{}", number), reward.amount});
  }
  return JsonValue(std::move(items)).Write();
}

void TrackStep(const char* name, int position, const Offer& offer, const Step& step) {
  EventProperties context = Context(offer, step.type);
  AddDates(offer, context);
  context.push_back({"rewards", GetStringItems(step)});
  context.push_back({"step_number", PlayerProfile::Instance().endlessOffersData().currentTier});
  if (const services::Product* product = Shop::GetProduct(step.productID)) {
    context.push_back({"product_id", product->id});
    context.push_back({"amount_usd", product->price});
  }
  AnalyticsUtils::TrackFunnel(offer.funnelName, name, position, std::move(context));
}

}  // namespace

void EndlessOfferAnalytics::TrackShown(const Offer& offer, const std::string& source) {
  EventProperties context = Context(offer, PurchaseType::Free);
  context.push_back({"offer_imp_source", source});
  AddDates(offer, context);
  if (source != "badge") AnalyticsUtils::TrackFunnel(offer.funnelName, "EndlessOfferPopUp", 1, context);
  AnalyticsUtils::TrackFunnel(offer.funnelName, "EndlessOfferImpression", 2, context);
}

void EndlessOfferAnalytics::TrackStart(const Offer& offer, const Step& step) {
  TrackStep("EndlessOfferPurchaseStart", 4, offer, step);
}

void EndlessOfferAnalytics::TrackTaken(const Offer& offer, const Step& step) {
  const bool isBought = step.type == PurchaseType::IAP;
  TrackStep(isBought ? "EndlessOfferPurchaseConfirm" : "EndlessOfferFreeStepCollect", isBought ? 5 : 3, offer,
            step);
}

}  // namespace quillmoor
