#include "services/publisher/ReceiptBook.h"

#include <random>

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/files/Hash.h"
#include "engine/files/Json.h"

namespace services {

using namespace engine;

namespace {

struct Book {
  std::vector<ReceiptBook::Entry> entries;
  FIELDS(entries)
};

/// 32 hexadecimal digits that nobody can guess.
std::string NewName() {
  std::random_device chance;
  std::string bytes;
  for (int i = 0; i < 8; ++i) bytes += Format("{} ", chance());
  return Sha256Text(bytes).substr(0, 32);
}

/// The usual keyed hash, so that nobody without the key can write a receipt.
std::string KeyedHash(std::string key, std::string_view text) {
  constexpr size_t kBlock = 64;
  key.resize(kBlock, '\0');
  std::string inner, outer;
  for (const char letter : key) {
    inner += static_cast<char>(letter ^ 0x36);
    outer += static_cast<char>(letter ^ 0x5c);
  }
  const auto digest = Sha256(inner.append(text));
  return Sha256Text(outer.append(reinterpret_cast<const char*>(digest.data()), digest.size()));
}

/// As long for a nearly right text as for a wrong one.
bool AreSame(std::string_view a, std::string_view b) {
  if (a.size() != b.size()) return false;
  int difference = 0;
  for (size_t i = 0; i < a.size(); ++i) difference |= a[i] ^ b[i];
  return difference == 0;
}

}  // namespace

ReceiptBook::ReceiptBook(SafeFile file, SecretStore& secret) : _file(std::move(file)) {
  if (const auto key = secret.Read(); key && !key->empty()) {
    _key = *key;
  } else {
    _key = NewName() + NewName();
    if (const FileResult written = secret.Write(_key); !written) Log::Error(written.problem);
  }
  const auto text = _file.Read();
  Book book;
  if (!text) return;
  if (!FromJson(*text, book)) {
    const FileResult kept = _file.SetAside("it holds no purchases that can be read");
    if (!kept) Log::Error(kept.problem);
    return;
  }
  _entries = std::move(book.entries);
}

std::string ReceiptBook::Sign(const std::string& transaction, const std::string& product) const {
  return KeyedHash(_key, transaction + "\n" + product);
}

std::string ReceiptBook::ReceiptFor(const Entry& entry) const {
  return JsonValue(JsonObject{{"transaction", entry.transaction},
                              {"product", entry.product},
                              {"signature", Sign(entry.transaction, entry.product)}})
      .Write();
}

bool ReceiptBook::Save() {
  const FileResult written = _file.Write(ToJson(Book{_entries}));
  if (!written) Log::Error(written.problem);
  return static_cast<bool>(written);
}

std::string ReceiptBook::Write(const std::string& product) {
  _entries.push_back({NewName(), product});
  if (Save()) return ReceiptFor(_entries.back());
  _entries.pop_back();
  return {};
}

std::string ReceiptBook::TransactionOf(const std::string& receipt) const {
  const auto read = JsonValue::Read(receipt);
  return read ? (*read)["transaction"].Or("") : std::string();
}

std::string ReceiptBook::Refusal(const std::string& receipt, const std::string& product) const {
  const auto read = JsonValue::Read(receipt);
  if (!read) return "the receipt cannot be read";
  const std::string transaction = (*read)["transaction"].Or("");
  if ((*read)["product"].Or("") != product) return "the receipt is for another product";
  if (!AreSame((*read)["signature"].Or(""), Sign(transaction, product))) return "the receipt is forged";
  for (const Entry& entry : _entries) {
    if (entry.transaction != transaction) continue;
    return entry.isPaidOut ? "the receipt was used before" : "";
  }
  return "the receipt belongs to no purchase";
}

bool ReceiptBook::CrossOut(const std::string& transaction) {
  for (Entry& entry : _entries) {
    if (entry.transaction != transaction) continue;
    entry.isPaidOut = true;
    return Save();
  }
  return false;
}

std::vector<std::string> ReceiptBook::Waiting() const {
  std::vector<std::string> receipts;
  for (const Entry& entry : _entries) {
    if (!entry.isPaidOut) receipts.push_back(ReceiptFor(entry));
  }
  return receipts;
}

bool ReceiptBook::HasBought(const std::string& product) const {
  return std::ranges::find(_entries, product, &Entry::product) != _entries.end();
}

std::string ReceiptBook::ReceiptOf(const std::string& product) const {
  const auto found = std::ranges::find(_entries, product, &Entry::product);
  return found == _entries.end() ? std::string() : ReceiptFor(*found);
}

}  // namespace services
