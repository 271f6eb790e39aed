#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/files/SafeFile.h"
#include "game/liveoffers/IZephroLiveBridge.h"
#include "game/liveoffers/purchases/Transaction.h"

namespace zephro::offers {

class Feature;
enum class FeatureStatus : uint8_t;

/// Writes down every purchase of an offer, before anything is paid, and has the goods paid out. What is paid
/// in the phone's store comes with the store's payment; of that, this is only the record.
class TransactionRegistry : public engine::Living {
 public:
  explicit TransactionRegistry(std::shared_ptr<IZephroLiveBridge> bridge);

  void Initialize(const std::vector<std::shared_ptr<Feature>>& features);
  /// Gives what was paid, but could not be given at that moment. The menu asks for it at each visit, when all
  /// that the goods need is there.
  void RewardPaid();
  /// The store has answered, but the publisher's list no longer has the offer or sells it for another
  /// product.
  void EndWithoutOffer(const std::string& featureId, const std::string& productId, bool isPaid);

  /// Only those that have not ended; null when there is none.
  const Transaction* GetTransaction(const std::string& featureId) const;
  const Transaction* GetTransactionBySKU(const std::string& productId) const;
  /// Of those that have ended, however they did; null when there is none.
  const Transaction* GetArchivedTransactionBySKU(const std::string& productId) const;

 private:
  struct Collection {
    std::vector<Transaction> transactions, archivedTransactions;
    FIELDS(transactions, archivedTransactions)
  };
  void Read();
  void Recover(const std::string& damaged);
  void OnStatusChanged(FeatureStatus status, Feature& feature);
  void Begin(const Feature& feature);
  void Complete(Transaction transaction);
  void Archive(Transaction transaction, TransactionStatus status);
  void Save();

  std::shared_ptr<IZephroLiveBridge> _bridge;
  engine::SafeFile _file;
  Collection _all;
};

}  // namespace zephro::offers
