#pragma once

#include "game/data/records/SalesData.h"
#include "game/ui/Popup.h"

namespace engine {
class Label;
}

namespace quillmoor {

class PurchaseButton;
class ShopGoods;

/// Shows one bundle as a present: what is in it, what it costs, and what it would cost otherwise.
class BundlePopup : public Popup {
  WIRED
 protected:
  void Awake() override;
  /// The discount is the part of the full price that the player saves; without one no full price shows.
  void Offer(const Sale& sale, float discount);
  /// The goods are paid.
  virtual void OnBought();
  PurchaseButton& BuyButton() const { return *buyButton; }

 private:
  void ShowPrices(const std::string& productId, float discount);

  engine::Ref<engine::SceneObject> popupTr, discountTag;
  engine::Ref<engine::Label> originalPrice, _discount;
  engine::Ref<PurchaseButton> buyButton;
  engine::Ref<ShopGoods> _goods;
};

}  // namespace quillmoor
