#pragma once

#include <set>
#include <string>

#include "engine/Scene.h"

namespace engine {
class ScrollView;
}

namespace quillmoor {

class ShopProduct;

/// Tells the publisher what the player gets to see of its shop, and what the player taps. The game's own
/// products are nobody's business.
class ShopSights : public engine::Component {
  WIRED
 public:
  void OnOpened();
  /// The shelves were filled anew.
  void OnFilled();
  void OnClosed();
  static void OnClicked(const std::string& productId);

 protected:
  void Awake() override;

 private:
  static bool IsPublishersShop();
  void Look();
  bool IsInSight(const ShopProduct& product) const;

  engine::Ref<engine::ScrollView> _shelves;
  std::set<std::string> _seen;    // products, since the shelves were filled
  float _distanceToRecalc = 400;  // canvas units
  float _distanceMargin = 50;
  float _lastOffset = 0;
  bool _isAwaited = false;  // the player sees a shop without products
  bool _isOpen = false;
};

}  // namespace quillmoor
