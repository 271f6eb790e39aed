#include "game/shop/lost/LostOfferReports.h"

#include <array>

#include "game/data/PlayerProfile.h"
#include "game/flow/AnalyticsUtils.h"
#include "game/shop/kit/Shop.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr std::array kSteps = {"OfferPopUp", "OfferImpression", "OfferPurchaseStart", "OfferPurchaseConfirm"};
constexpr int kWithPrice = 3;  // from this step on

std::string Segments() {
  std::string ids;
  const auto& publisher = services::Tidewell::TheConfiguration();
  for (const std::string& id : publisher ? publisher->Segments() : std::vector<std::string>())
    ids += ids.empty() ? id : " " + id;
  return ids;
}

void Track(const std::string& productId, const char* type, int step) {
  PlayerProfile& profile = PlayerProfile::Instance();
  services::EventProperties context{{"coin_balance", profile.currencyData().coins},
                                    {"level", profile.levelData().levelNum},
                                    {"is_payer", profile.HasPlayerMadePurchase()},
                                    {"offerId", productId},
                                    {"offer_type", type},
                                    {"trigger", "EGP"},
                                    {"segment_id", Segments()}};
  const services::Product* product = Shop::GetProduct(productId);
  if (product && step >= kWithPrice) {
    context.push_back({"product_id", product->id});
    context.push_back({"amount_usd", product->price});
  }
  AnalyticsUtils::TrackFunnel("OfferFlow", kSteps.at(static_cast<size_t>(step - 1)), step,
                              std::move(context));
}

}  // namespace

void LostOfferReports::TrackHardEGPOffer(const std::string& productId, int step) {
  Track(productId, "egp_hard_offer", step);
}

void LostOfferReports::TrackTimedEGPOffer(const std::string& productId, int step) {
  Track(productId, "egp_time_limited_offer", step);
}

}  // namespace quillmoor
