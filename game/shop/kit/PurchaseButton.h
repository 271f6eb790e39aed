#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/Scene.h"
#include "game/data/records/SalesData.h"
#include "game/shop/kit/Shop.h"

namespace engine {
class Label;
}

namespace quillmoor {

class ButtonUI;

/// A button that shows what something costs, takes the payment, and tells how it went. For the store it names
/// a product, or `SetSale` gives it goods of its own, which come with the payment. `SetVideo` says what a
/// video brings. Whatever costs coins or nothing is given by whoever hears `onPurchase`.
class PurchaseButton : public engine::Component {
  WIRED
 public:
  /// True when it is paid. Each press ends here once; a late payment is told after that.
  engine::Event<bool> onPurchase;
  /// Each press, before anything else.
  engine::Event<> onClick;

  /// Writes price and colour anew. The button does it by itself when the player's coins change.
  void Draw();
  /// What a finger does. Nothing happens as long as nobody can have read the price.
  void Press();
  void Purchase();
  bool CanAfford() const;
  PurchaseType Type() const { return type; }
  void SetInteractable(bool isInteractable);

  void SetPrice(PurchaseType newType, int coins = 0);
  void SetProduct(const std::string& newProductId);
  void SetSale(Sale sale);
  /// `pay` gives it, perhaps when the screen has gone: see `RvController`.
  void SetVideo(std::function<void()> pay);

 protected:
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Start() override { Draw(); }

 private:
  std::string PriceText() const;
  void ForgetFormerAsking() const;
  void ShowVideo();
  void End(bool isPaid);
  void OnStoreEnd(const Sale& sale, bool isPaid);

  PurchaseType type = PurchaseType::IAP;
  int price = 1;
  std::string productId;
  IAPPlacementType placement = IAPPlacementType::Shop;
  std::string subPlacement;  // more exactly, for the reports
  std::string rVTag;
  bool disableWhenPremium = false;  // it sells a game without ads
  std::string colCoins = "green", colIAP = "green", colRV = "blue", colFree = "green";  // looks
  engine::Colour colTooExpensive{1, 0.62f, 0.58f, 1};
  engine::Ref<engine::Label> lblPrice;
  engine::Ref<engine::SceneObject> imgCoin{engine::Optional}, imgRV{engine::Optional};
  engine::Ref<ButtonUI> buttonUI{engine::Optional};
  std::optional<Sale> _sale;
  std::function<void()> _payVideo;
  bool pendingIAP = false, _isWatching = false;
  bool _mayBePaidLate = false;  // the store was asked, and did not answer in time
};

}  // namespace quillmoor
