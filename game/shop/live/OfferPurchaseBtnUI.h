#pragma once

#include "engine/Scene.h"

namespace engine {
class Label;
}
namespace zephro::offers {
class IPurchasable;
}

namespace quillmoor {

/// Shows what one of the publisher's offers costs, however it is paid. The popup takes the payment.
class OfferPurchaseBtnUI : public engine::Component {
  WIRED
 public:
  void Setup(const zephro::offers::IPurchasable& price, int discountPercentage);
  bool IsRead() const;
  /// The player cannot pay it now, and learns what to do.
  void Refuse(const zephro::offers::IPurchasable& price);

 private:
  engine::Ref<engine::Label> lblPrice, originalPrice;
  engine::Ref<engine::SceneObject> imgCoin, imgRV;
  bool _isFree = false;
};

}  // namespace quillmoor
