#pragma once

#include <string>
#include <vector>

#include "engine/Fields.h"
#include "engine/files/SafeFile.h"
#include "engine/files/SecretStore.h"

namespace services {

/// Remembers what was bought, and tells real receipts from forged, altered and used ones. A purchase is written
/// down before anybody hears of it, and crossed out only after somebody has paid it out.
class ReceiptBook {
 public:
  struct Entry {
    std::string transaction, product;
    bool isPaidOut = false;
    FIELDS(transaction, product, isPaidOut)
  };

  ReceiptBook(engine::SafeFile file, engine::SecretStore& secret);

  /// A signed receipt for a new purchase. Empty when it could not be written down: then nothing was bought.
  std::string Write(const std::string& product);
  /// Why a receipt does not count; empty for a good one that is not yet paid out.
  std::string Refusal(const std::string& receipt, const std::string& product) const;
  std::string TransactionOf(const std::string& receipt) const;
  /// False when it could not be written down; it will be reported again.
  bool CrossOut(const std::string& transaction);

  /// Receipts of what nobody has paid out yet.
  std::vector<std::string> Waiting() const;
  bool HasBought(const std::string& product) const;
  std::string ReceiptOf(const std::string& product) const;

 private:
  std::string Sign(const std::string& transaction, const std::string& product) const;
  std::string ReceiptFor(const Entry& entry) const;
  bool Save();
  engine::SafeFile _file;
  std::string _key;
  std::vector<Entry> _entries;
};

}  // namespace services
