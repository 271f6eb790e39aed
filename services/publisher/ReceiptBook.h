#pragma once

#include <string>
#include <vector>

#include "engine/Fields.h"
#include "engine/files/SafeFile.h"
#include "engine/files/SecretStore.h"

namespace services {

/// Remembers what was bought, and tells real receipts from forged and altered ones. A purchase is written
/// down before anybody hears of it, and crossed out only after somebody has paid it out.
class ReceiptBook {
 public:
  struct Entry {
    std::string transaction, product;
    bool isPaidOut = false;
    std::string seal;  // nobody but the store can write or change an entry
    FIELDS(transaction, product, isPaidOut, seal)
  };

  ReceiptBook(engine::SafeFile file, engine::SecretStore& secret);

  /// A signed receipt for a new purchase. Empty when it could not be written down: then nothing was bought.
  std::string Write(const std::string& product);
  /// Why a receipt does not prove that the product was bought here; empty when it does.
  std::string Doubt(const std::string& receipt, const std::string& product) const;
  static std::string TransactionOf(const std::string& receipt);
  bool IsPaidOut(const std::string& transaction) const;
  /// False when it could not be written down: then it is reported once more with the next start.
  bool CrossOut(const std::string& transaction);

  /// Of what nobody has paid out yet.
  std::vector<Entry> Waiting() const;
  std::string ReceiptFor(const Entry& entry) const;
  /// Of the first purchase of a product; empty when it was never bought.
  std::string ReceiptOf(const std::string& product) const;

 private:
  std::string Sign(std::string_view kind, const Entry& entry) const;
  std::string SealOf(const Entry& entry) const;
  const Entry* Find(const std::string& transaction) const;
  void Read();
  bool Save();

  engine::SafeFile _file;
  std::string _key;
  std::vector<Entry> _entries;
};

}  // namespace services
