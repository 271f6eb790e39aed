#include "game/shop/store/BundlePopup.h"

#include <cmath>

#include "engine/time/DeviceFormat.h"
#include "engine/ui/Label.h"
#include "game/shop/kit/PurchaseButton.h"
#include "game/shop/store/ShopGoods.h"

namespace quillmoor {

using namespace engine;

COMPONENT(BundlePopup, Popup, popupTr, discountTag, originalPrice, _discount, buyButton, _goods)

void BundlePopup::Awake() {
  Popup::Awake();
  buyButton->onPurchase.Add({*this, [this](bool isPaid) {
                               if (isPaid) OnBought();
                             }});
}

void BundlePopup::Offer(const Sale& sale, float discount) {
  buyButton->SetSale(sale);
  _goods->Show(sale.goods);
  ShowPrices(sale.productId, discount);
  Move();
}

void BundlePopup::ShowPrices(const std::string& productId, float discount) {
  const services::Product* product = Shop::GetProduct(productId);
  const bool isCheaper = product && discount > 0;
  discountTag->SetActive(isCheaper);
  originalPrice->Owner().SetActive(isCheaper);
  if (!isCheaper) return;
  originalPrice->SetText(DeviceFormat::Price(product->price / (1 - discount), product->isoCurrencyCode));
  _discount->SetText(Format("-{}%", std::lround(discount * 100)));
}

/// One soft pulse, and the badge rocks for as long as the window is open.
void BundlePopup::Move() {
  popupTr->Transform()
      .ScaleTo(1.02f, 0.1f)
      .DelayAtStart(0.4f)
      .Loops(2, LoopKind::BackAndForth)
      .Ease(Ease::OutQuad)
      .Play();
  _rocking.Cancel();
  _rocking = discountTag->Transform()
                 .TurnTo({0, 0, 3}, 1.5f)
                 .Loops(-1, LoopKind::BackAndForth)
                 .Ease(Ease::InOutQuad)
                 .Play();
}

void BundlePopup::OnBought() {
  _goods->Fly();
  Hide();
}

}  // namespace quillmoor
