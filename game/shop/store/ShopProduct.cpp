#include "game/shop/store/ShopProduct.h"

#include "game/shop/kit/PurchaseButton.h"
#include "game/shop/store/NonConsumables.h"
#include "game/shop/store/ShopAnalytics.h"
#include "game/shop/store/ShopGoods.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ShopProduct, Component, button, goods)

void ShopProduct::Awake() {
  button->onClick.Add({*this, [this] { ShopAnalytics::OnClicked(ProductId()); }});
  button->onPurchase.Add({*this, [this](bool isPaid) {
                            if (isPaid) OnBought();
                          }});
}

void ShopProduct::Offer(const Sale& sale) {
  _sale = sale;
  button->SetSale(sale);
  if (goods) goods->Show(sale.goods);
}

void ShopProduct::OnBought() {
  if (goods) return goods->Fly();
  NonConsumables::Show(_sale.goods, Transform().Position());
}

}  // namespace quillmoor
