#include "game/liveoffers/purchases/PurchaseManager.h"

#include "game/liveoffers/ZephroLive.h"

namespace zephro::offers {

void PurchaseManager::OnPurchaseEnd(const std::string& featureId, const std::string& productId, bool isPaid) {
  FeatureClient& client = ZephroLive::FeatureClient();
  ZephroLive::SubscribeOnInitFinishedEvent({client, [&client, featureId, productId, isPaid] {
                                              const auto feature = client.Find(featureId);
                                              if (!feature) return;
                                              for (const auto& price : feature->Prices()) {
                                                if (price && price->ProductId() == productId)
                                                  return (isPaid ? price->purchasePaid
                                                                 : price->purchaseFailed)();
                                              }
                                            }});
}

}  // namespace zephro::offers
