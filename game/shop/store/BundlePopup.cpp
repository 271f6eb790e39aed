#include "game/shop/store/BundlePopup.h"

#include <cmath>

#include "engine/time/DeviceFormat.h"
#include "engine/ui/Label.h"
#include "game/shop/ShopManager.h"
#include "game/shop/kit/PurchaseButton.h"
#include "game/shop/store/PresentMotion.h"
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
  const auto showPrices = [this, id = sale.productId, discount] { ShowPrices(id, discount); };
  showPrices();
  ShopManager::onPricesChanged.Add({*this, showPrices});
  PresentMotion::Play(*popupTr, *discountTag, *_goods);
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

void BundlePopup::OnBought() {
  _goods->Fly();
  Hide();
}

}  // namespace quillmoor
