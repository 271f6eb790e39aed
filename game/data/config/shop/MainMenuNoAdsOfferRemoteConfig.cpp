#include "game/data/config/shop/MainMenuNoAdsOfferRemoteConfig.h"

#include "engine/Format.h"

namespace quillmoor {

std::string MainMenuNoAdsOfferRemoteConfig::ToString() const {
  const auto text = [](bool isOn) { return isOn ? "True" : "False"; };
  return engine::Format(
      "isEnabled: {}\nisVariantA: {}\nisShowBundleInShop: {}\nofferId: {}\ndailyDisplayLimit: {}\n"
      "popupDiscount: {}\nofferLengthHours: {}\nrewards: {}\nminLevel: {}\n",
      text(isEnabled), text(isVariantA), text(isShowBundleInShop), offerId, dailyDisplayLimit, popupDiscount,
      offerLengthHours, rewards, minLevel);
}

}  // namespace quillmoor
