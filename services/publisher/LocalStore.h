#pragma once

#include "services/publisher/ReceiptBook.h"
#include "services/publisher/Store.h"
#include "services/publisher/Trouble.h"

namespace services {

/// A store for developers: it shows its price in a small window, and "buying" costs nothing. Everything else is
/// as serious as in a real one: receipts, purchases that wait for the next start, and restoring.
class LocalStore : public Store {
 public:
  /// `folder` keeps the purchases; the products stand in the content, in "publisher/products".
  explicit LocalStore(const std::string& folder);

  const Product* FindProduct(const std::string& id) const override;
  void Buy(const std::string& id) override;
  engine::Task<RestoreResult> Restore() override;
  bool IsReady() const override { return _isReady; }

  /// Opens the store and reports what nobody has paid out yet.
  void Open();
  /// Runs before a purchase is crossed out: the game writes what it has paid out.
  engine::Event<> onBeforeCrossingOut;

  /// Tests decide by themselves whether the player buys; else a window asks.
  std::function<bool(const Product&)> answer;
  Trouble trouble = Trouble::None;
  ReceiptBook& Receipts() { return _receipts; }
  /// Takes any receipt, as if it came from outside. False when it was refused.
  bool Report(const std::string& productId, const std::string& receipt, std::optional<bool> isRestored = {});

 private:
  engine::Task<> Ask(std::string id);
  engine::Task<bool> AskPlayer(Product product);
  void Fail(const std::string& reason, const Product* product, const std::string& details);
  void ReadProducts();

  engine::FileSecretStore _secret;
  ReceiptBook _receipts;
  std::vector<Product> _products;
  bool _isReady = false, _isAsking = false;
};

}  // namespace services
