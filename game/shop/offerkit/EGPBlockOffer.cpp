#include "game/shop/offerkit/EGPBlockOffer.h"

#include "engine/ui/Label.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/boosters/EGPRemoteConfig.h"

namespace quillmoor {

using namespace engine;

COMPONENT(EGPBlockOffer, BlockOffer, _discount)

bool EGPBlockOffer::SetProduct() {
  SetPurchaseId(RemoteConfigsLoader::egpRemoteConfig.egpOfferProductId);
  return purchaseId().find_first_not_of(' ') != std::string::npos;
}

bool EGPBlockOffer::IsAvailable(const std::vector<std::string>& requiredTags, bool ignoreLastShown) {
  if (SetProduct()) return BlockOffer::IsAvailable(requiredTags, ignoreLastShown);
  Log::Error("EGP offer product ID is empty");
  Destroy(Owner());
  return false;
}

void EGPBlockOffer::Start() {
  SetProduct();
  _discount->SetText(Format("{}% OFF", RemoteConfigsLoader::egpRemoteConfig.egpOfferDiscountBadge));
  BlockOffer::Start();
}

}  // namespace quillmoor
