#pragma once

#include <list>
#include <string>
#include <vector>

#include "services/publisher/Store.h"

namespace services {

/// What the developers' store sells. An id that ends in "*" stands for a family: offers that come and go have
/// ids of their own, and all of them can be bought.
class PriceList {
 public:
  /// Reads "publisher/products" of the content; empty when there is no such file.
  static PriceList Load();

  /// Null when it is not sold. A product stays where it is for as long as the list exists.
  const Product* Find(const std::string& id);
  /// Changes the product of the same id, or adds one.
  void Set(Product product);
  std::vector<Product> Products() const { return {_products.begin(), _products.end()}; }
  const std::string& NoAdsId() const { return _noAdsId; }

 private:
  std::list<Product> _products;
  std::vector<Product> _families;
  std::string _noAdsId;
};

}  // namespace services
