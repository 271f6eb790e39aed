#pragma once

#include "game/shop/store/ShopBundlesData.h"
#include "game/ui/Popup.h"

namespace engine {
class Label;
}

namespace quillmoor {

class PurchaseButton;
class ShopGoods;

/// Shows new players the pack that they can buy once, as a present in an open box.
class StarterPackPopup : public Popup {
  WIRED
 public:
  using Popup::Show;
  void Show(bool isInstant) override;

 protected:
  void Awake() override;

 private:
  void ShowPrices();
  void OnPurchase(bool isPaid);

  engine::Ref<engine::SceneObject> popupTr, discountTag;
  engine::Ref<engine::Label> originalPrice, _discount;
  engine::Ref<PurchaseButton> buyButton;
  /// The large tiles, and the boosters.
  engine::Ref<ShopGoods> _goods;
  /// What the things in it cost one by one, as a part of the price of the pack.
  float _worth = 1.75f;
};

}  // namespace quillmoor
