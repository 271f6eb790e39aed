#include "game/shop/live/OfferTrackingHelper.h"

#include <array>

#include "game/data/PlayerProfile.h"
#include "game/flow/AnalyticsUtils.h"
#include "game/liveoffers/conditions/FrequencyConditions.h"
#include "game/liveoffers/offers/Offer.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::Tidewell;

namespace {

constexpr std::array kSteps = {"OfferPopUp", "OfferImpression", "OfferPurchaseStart", "OfferPurchaseConfirm"};

std::string Segments() {
  std::string ids;
  if (const auto& configuration = Tidewell::TheConfiguration()) {
    for (const std::string& segment : configuration->Segments()) ids += segment + " ";
  }
  return ids;
}

}  // namespace

void OfferTrackingHelper::TrackOfferFunnel(const zephro::offers::Offer& offer, int step) {
  PlayerProfile& profile = PlayerProfile::Instance();
  const auto* frequency = offer.GetCondition<zephro::offers::FrequencyConditions>();
  services::EventProperties context{
      {"coin_balance", profile.currencyData().coins},
      {"levelNumber", profile.levelData().levelNum + 1},
      {"is_payer", profile.HasPlayerMadePurchase()},
      {"offerId", offer.id},
      {"offer_name", offer.name},
      {"offer_type", "personal_offer"},
      {"trigger", "MainMenu"},
      {"segment_id", Segments()},
      {"offer_imp_counter", frequency ? JsonValue(frequency->TriggerCount()) : JsonValue()}};
  const services::Product* product =
      offer.Price() ? Tidewell::GetProduct(offer.Price()->ProductId()) : nullptr;
  if (product && step >= 3) {
    context.push_back({"product_id", product->id});
    context.push_back({"amount_usd", product->price});
  }
  AnalyticsUtils::TrackFunnel("OfferFlow", kSteps.at(static_cast<size_t>(step - 1)), step,
                              std::move(context));
}

}  // namespace quillmoor
