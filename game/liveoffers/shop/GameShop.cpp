#include "game/liveoffers/shop/GameShop.h"

#include <algorithm>

#include "services/publisher/Tidewell.h"

namespace zephro {

namespace {

template <class List, class Key>
auto* FindBy(const List& list, std::string_view wanted, Key key) {
  const auto found = std::ranges::find(list, wanted, key);
  return found == list.end() ? nullptr : &*found;
}

}  // namespace

/// Apple devices are recognised by their owner account, which others do not have.
const std::string& shop::Price::GetProductIAPId() const {
  return services::Tidewell::TheOwnerAccount() ? appleProductId : androidProductId;
}

std::string Product::FindMistake() const {
  if (price.GetProductIAPId().empty()) return "its price has no product id for this phone's store";
  return reward.items.empty() ? "it has no reward items" : "";
}

const Product* ShopSections::GetProduct(std::string_view productName) const {
  return FindBy(purchasable, productName, &Product::name);
}

const ShopSections* GameShop::GetSectionByName(std::string_view section) const {
  return FindBy(sections, section, &ShopSections::name);
}

const Product* GameShop::GetProductByIapId(std::string_view productId) const {
  for (const ShopSections& section : sections) {
    const auto* product = FindBy(section.purchasable, productId,
                                 [](const Product& one) -> auto& { return one.price.GetProductIAPId(); });
    if (product) return product;
  }
  return nullptr;
}

}  // namespace zephro
