#pragma once

#include "engine/Scene.h"
#include "game/data/config/shop/TimedEOLOfferRemoteConfig.h"

namespace engine {
class Label;
}

namespace quillmoor {

class CountdownLabel;
class PurchaseButton;
class ShopGoods;

/// An offer below a lost level, with the seconds that it still stands.
class TimedEOLfferReminder : public engine::Component {
  WIRED
 public:
  /// Its time begins now.
  void Setup(const TimedEOLOfferRemoteConfig& offer);

  engine::Event<> onPurchaseStart;
  /// True when the goods are the player's.
  engine::Event<bool> onPurchaseComplete;

 protected:
  void Awake() override;

 private:
  void ShowTitle(const std::string& key);
  void StartPurchase();
  void OnPurchaseComplete(bool isComplete);

  engine::Ref<engine::Label> _nameText;
  engine::Ref<CountdownLabel> _timer;
  engine::Ref<PurchaseButton> _purchaseButton;
  engine::Ref<ShopGoods> _goods;
  std::string _productId;
};

}  // namespace quillmoor
