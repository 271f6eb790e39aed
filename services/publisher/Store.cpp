#include "services/publisher/Store.h"

#include "engine/time/DeviceFormat.h"

namespace services {

std::string Store::PriceText(const std::string& id) const {
  const Product* product = FindProduct(id);
  return product ? engine::DeviceFormat::Price(product->price, product->isoCurrencyCode) : std::string();
}

bool Store::Enlist(Listener listener) {
  std::erase_if(_listeners, [](const Listener& other) { return !other.life.IsAlive(); });
  if (std::ranges::find(_listeners, listener.listener, &Listener::listener) != _listeners.end()) return false;
  _listeners.push_back(listener);
  OnListenerCame();
  return true;
}

void Store::Unregister(const PurchaseListener& listener) {
  std::erase_if(_listeners, [&listener](const Listener& other) { return other.listener == &listener; });
}

std::vector<Store::Listener> Store::TakeNewListeners() {
  std::vector<Listener> newcomers;
  for (Listener& listener : _listeners) {
    if (std::exchange(listener.isNew, false)) newcomers.push_back(listener);
  }
  return newcomers;
}

}  // namespace services
