#include "services/publisher/LocalStore.h"

#include "engine/content/Catalogue.h"
#include "engine/content/ContentCheck.h"
#include "engine/content/Markup.h"
#include "engine/content/Mistakes.h"
#include "engine/files/Json.h"
#include "services/publisher/AskWindow.h"

namespace services {

using namespace engine;

namespace {
[[maybe_unused]] const bool isCheckKnown = ContentCheck::AddFor("products", [](const std::string&) {});
}

LocalStore::LocalStore(const std::string& folder)
    : _secret(SafeFile(folder, "store.key")), _receipts(SafeFile(folder, "purchases.json"), _secret) {
  ReadProducts();
}

void LocalStore::ReadProducts() {
  if (!Catalogue::Has("publisher/products")) return;
  const auto markup = Markup::Load("publisher/products");
  if (!markup) return;
  for (const Markup& entry : markup->Children()) {
    entry.AllowAttributes({"id", "name", "type", "price", "currency"});
    Product product{entry.Text("id"), entry.Text("name")};
    const std::string type = entry.Text("type", "consumable");
    product.type = type == "subscription" ? ProductType::Subscription
                   : type == "lasting"    ? ProductType::NonConsumable
                                          : ProductType::Consumable;
    product.price = entry.Number("price");
    product.isoCurrencyCode = entry.Text("currency", "USD");
    _products.push_back(std::move(product));
  }
}

const Product* LocalStore::FindProduct(const std::string& id) const {
  const auto found = std::ranges::find(_products, id, &Product::id);
  return found == _products.end() ? nullptr : &*found;
}

void LocalStore::Open() {
  if (trouble == Trouble::Fails) {
    return Tell([](PurchaseListener& listener) {
      listener.OnStoreFailure("The store cannot be reached.");
      return false;
    });
  }
  _isReady = true;
  Tell([](PurchaseListener& listener) {
    listener.OnStoreReady();
    return false;
  });
  for (const std::string& receipt : _receipts.Waiting()) {
    const auto read = JsonValue::Read(receipt);
    Report((*read)["product"].Or(""), receipt);
  }
}

void LocalStore::Buy(const std::string& id) { Ask(id).Forget(); }

void LocalStore::Fail(const std::string& reason, const Product* product, const std::string& details) {
  Tell([&](PurchaseListener& listener) {
    listener.OnPurchaseFailure(reason, product, details);
    return false;
  });
}

Task<bool> LocalStore::AskPlayer(Product product) {
  if (answer) co_return answer(product);
  co_return co_await AskWindow::Ask(product.name, Format("Buy \"{}\"? It costs nothing here.", product.id),
                                    PriceText(product.id));
}

Task<> LocalStore::Ask(std::string id) {
  co_await NextFrame();  // the call that asks for a purchase returns at once
  const Product* known = FindProduct(id);
  if (!_isReady) {
    Fail("NotReady", known, "The store is not open yet.");
    co_return;
  }
  if (!known) {
    Fail("UnknownProduct", nullptr, Format("The store does not sell \"{}\".", id));
    co_return;
  }
  if (_isAsking) {
    Fail("PurchasePending", known, "Another purchase is being asked for.");
    co_return;
  }
  const SwitchedOn asking(_isAsking);
  const Product product = *known;
  if (trouble == Trouble::NeverAnswers) co_return;
  if (trouble == Trouble::AnswersLate) co_await Seconds(kLateAnswer);
  if (trouble == Trouble::Fails || !co_await AskPlayer(product)) {
    Fail(trouble == Trouble::Fails ? "Failed" : "Cancelled", &product, "Nothing was bought.");
    co_return;
  }
  const std::string receipt = _receipts.Write(product.id);
  if (receipt.empty()) {
    Fail("Failed", &product, "The purchase could not be written down, so it did not happen.");
    co_return;
  }
  Report(product.id, receipt);
  if (trouble == Trouble::AnswersTwice) Report(product.id, receipt);
}

bool LocalStore::Report(const std::string& productId, const std::string& receipt, std::optional<bool> isRestored) {
  const Product* known = FindProduct(productId);
  std::string refusal = _receipts.Refusal(receipt, productId);
  // What lasts may come back any number of times.
  const bool isKept = known && known->type != ProductType::Consumable && isRestored.value_or(false);
  if (isKept && refusal == "the receipt was used before") refusal.clear();
  if (!known) refusal = "the store does not sell it";
  if (!refusal.empty()) {
    Log::Warning(Format("A purchase of \"{}\" was refused: {}.", productId, refusal));
    return false;
  }
  Product product = *known;
  product.transactionId = _receipts.TransactionOf(receipt);
  bool isHandled = false;
  Tell([&](PurchaseListener& listener) {
    isHandled |= listener.OnPurchaseComplete(product, {receipt, isRestored});
    return false;
  });
  if (!isHandled) return true;  // it comes again with the next start
  onBeforeCrossingOut();
  _receipts.CrossOut(product.transactionId);
  return true;
}

Task<RestoreResult> LocalStore::Restore() {
  co_await NextFrame();
  if (!_isReady) co_return RestoreResult::StoreNotReady;
  if (trouble == Trouble::Fails) co_return RestoreResult::Failed;
  for (const Product& product : std::vector(_products)) {
    if (product.type == ProductType::Consumable || !_receipts.HasBought(product.id)) continue;
    Report(product.id, _receipts.ReceiptOf(product.id), true);
  }
  co_return RestoreResult::Succeeded;
}

}  // namespace services
