#pragma once

#include <memory>

#include "engine/files/Json.h"
#include "game/liveoffers/IZephroLiveBridge.h"
#include "game/liveoffers/purchases/IPurchasable.h"

namespace zephro::offers {

/// Makes the way to pay that a price of the publisher's list names.
class PurchaseFactory {
 public:
  explicit PurchaseFactory(std::shared_ptr<IZephroLiveBridge> bridge) : _bridge(std::move(bridge)) {}

  /// Null without a price. Throws when it is none that the game knows.
  std::shared_ptr<IPurchasable> Create(const engine::JsonValue& price) const;

 private:
  std::shared_ptr<IZephroLiveBridge> _bridge;
};

}  // namespace zephro::offers
