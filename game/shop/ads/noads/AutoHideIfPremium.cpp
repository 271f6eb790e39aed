#include "game/shop/ads/noads/AutoHideIfPremium.h"

#include "game/shop/ads/noads/NoAdsOfferManager.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

COMPONENT(AutoHideIfPremium, Component)

void AutoHideIfPremium::Awake() {
  NoAdsOfferManager::onPurchaseComplete.Add({*this, &AutoHideIfPremium::Hide});
}

void AutoHideIfPremium::Hide() {
  if (services::Tidewell::IsPremium()) Owner().SetActive(false);
}

}  // namespace quillmoor
