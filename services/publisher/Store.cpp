#include "services/publisher/Store.h"

#include "engine/time/DeviceFormat.h"

namespace services {

std::string Store::PriceText(const std::string& id) const {
  const Product* product = FindProduct(id);
  return product ? engine::DeviceFormat::Price(product->price, product->isoCurrencyCode) : std::string();
}

void Store::Unregister(const PurchaseListener& listener) {
  std::erase_if(_listeners, [&listener](const Listener& other) { return other.listener == &listener; });
}

}  // namespace services
