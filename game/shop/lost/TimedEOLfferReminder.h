#pragma once

#include "engine/Scene.h"
#include "game/data/config/shop/TimedEOLOfferRemoteConfig.h"

namespace engine {
class Label;
}

namespace quillmoor {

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
  void ShowTime(bool isOngoing);
  engine::Task<> CountDown(engine::DateTime end);
  void StartPurchase();
  void OnPurchaseComplete(bool isComplete);

  engine::Ref<engine::Label> _nameText, _timerTxt;
  engine::Ref<engine::SceneObject> _timerOngoingParent, _timerFinishedParent;
  engine::Ref<PurchaseButton> _purchaseButton;
  engine::Ref<ShopGoods> _goods;
  std::string _productId;
  engine::CancelSource _counting{*this};
};

}  // namespace quillmoor
