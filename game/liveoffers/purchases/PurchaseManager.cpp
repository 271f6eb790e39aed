#include "game/liveoffers/purchases/PurchaseManager.h"

#include "game/liveoffers/ZephroLive.h"

namespace zephro::offers {

namespace {

/// Null when it is not sold for this product.
std::shared_ptr<IPurchasable> FindPrice(const Feature& feature, const std::string& productId) {
  for (const auto& price : feature.Prices()) {
    if (price && price->ProductId() == productId) return price;
  }
  return nullptr;
}

}  // namespace

std::optional<Transaction> PurchaseManager::FindSold(const std::string& productId) {
  for (const auto& feature : ZephroLive::FeatureClient().GetActiveFeatures()) {
    if (FindPrice(*feature, productId)) return feature->ToTransaction();
  }
  const TransactionRegistry* registry = ZephroLive::TransactionRegistry();
  if (!registry) return std::nullopt;
  // Still open when the game ended between the payment and the offer's own record, or given up long ago.
  const Transaction* open = registry->GetTransactionBySKU(productId);
  const Transaction* ended = registry->GetArchivedTransactionBySKU(productId);
  if (!open && !ended) return std::nullopt;
  return !ended || (open && open->lastUpdate >= ended->lastUpdate) ? *open : *ended;
}

void PurchaseManager::OnPurchaseEnd(const std::string& featureId, const std::string& productId, bool isPaid) {
  FeatureClient& client = ZephroLive::FeatureClient();
  ZephroLive::SubscribeOnInitFinishedEvent({client, [&client, featureId, productId, isPaid] {
                                              const auto feature = client.Find(featureId);
                                              const auto price =
                                                  feature ? FindPrice(*feature, productId) : nullptr;
                                              if (price)
                                                (isPaid ? price->purchasePaid : price->purchaseFailed)();
                                            }});
}

}  // namespace zephro::offers
