#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Scene.h"

/// Offers and a shop that arrive while the game runs.
namespace zephro {

struct RewardItem {
  std::string name;
  int quantity = 0;
};
struct Reward {
  std::vector<RewardItem> items;
};
struct Price {
  std::string androidProductId;
  const std::string& GetProductIAPId() const { return androidProductId; }
};
struct Product {
  Reward reward;
  Price price;
  std::string name;
};
struct ShopSections {
  std::string name;
  std::vector<Product> purchasable;

  /// Null when there is none.
  const Product* GetProduct(std::string_view product) const {
    const auto found = std::ranges::find(purchasable, product, &Product::name);
    return found == purchasable.end() ? nullptr : &*found;
  }
};
struct GameShop {
  std::string name;
  std::vector<ShopSections> sections;

  /// Null when there is none.
  const ShopSections* GetSectionByName(std::string_view section) const {
    const auto found = std::ranges::find(sections, section, &ShopSections::name);
    return found == sections.end() ? nullptr : &*found;
  }
};

/// What the game does for them.
class Bridge {
 public:
  virtual ~Bridge() = default;
};

/// Where the game asks for them. Switched off until it is built.
class ZephroLive {
 public:
  /// Ends after about two seconds at most; a slow start goes on by itself.
  static engine::Task<> Initialize(std::shared_ptr<Bridge>) { co_return; }
  static inline bool IsInitialized = false;
  static inline zephro::GameShop GameShop;
};

}  // namespace zephro
