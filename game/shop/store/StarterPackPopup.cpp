#include "game/shop/store/StarterPackPopup.h"

#include <cmath>

#include "engine/time/DeviceFormat.h"
#include "engine/ui/Label.h"
#include "game/shop/kit/PurchaseButton.h"
#include "game/shop/store/ShopGoods.h"
#include "game/shop/store/StarterPack.h"

namespace quillmoor {

using namespace engine;

COMPONENT(StarterPackPopup, Popup, popupTr, discountTag, originalPrice, _discount, buyButton, _goods, _worth)

void StarterPackPopup::Awake() {
  Popup::Awake();
  buyButton->onPurchase.Add({*this, &StarterPackPopup::OnPurchase});
}

void StarterPackPopup::Show(bool isInstant) {
  Popup::Show(isInstant);
  const auto bundle = ShopBundlesData::GetShopBundle(ShopBundlesData::BundleTypes::Starter);
  if (!bundle || !Shop::GetProduct(StarterPack::kProductId)) return Hide();  // it has gone since it was due
  buyButton->SetSale(
      {.productId = StarterPack::kProductId, .goods = *bundle, .placement = IAPPlacementType::Popup});
  _goods->Show(*bundle);
  ShowPrices();
  popupTr->Transform()
      .ScaleTo(1.02f, 0.1f)
      .DelayAtStart(0.4f)
      .Loops(2, LoopKind::BackAndForth)
      .Ease(Ease::OutQuad)
      .Play();
  discountTag->Transform()
      .TurnTo({0, 0, 3}, 1.5f)
      .Loops(-1, LoopKind::BackAndForth)
      .Ease(Ease::InOutQuad)
      .Play();
}

void StarterPackPopup::ShowPrices() {
  const services::Product& product = *Shop::GetProduct(StarterPack::kProductId);
  originalPrice->SetText(DeviceFormat::Number(product.price * _worth, "F2") +
                         DeviceFormat::CurrencySymbol(product.isoCurrencyCode));
  _discount->SetText(Format("-{}%", std::lround(100 * (1 - 1 / _worth))));
}

void StarterPackPopup::OnPurchase(bool isPaid) {
  if (!isPaid) return;
  _goods->Fly();
  Hide();
}

}  // namespace quillmoor
