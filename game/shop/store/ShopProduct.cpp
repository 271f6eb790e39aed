#include "game/shop/store/ShopProduct.h"

#include "game/collections/SeasonPassManager.h"
#include "game/menu/MainMenuController.h"
#include "game/shop/kit/PurchaseButton.h"
#include "game/shop/store/ShopGoods.h"
#include "game/shop/store/ShopSights.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ShopProduct, Component, button, goods)

void ShopProduct::Awake() {
  button->onClick.Add({*this, [this] { ShopSights::OnClicked(ProductId()); }});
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
  // No tile shows what it is, so it shows itself.
  const Ref<RewardPanel> panel = RewardPanel::Instance();
  if (_sale.goods.rarivEzor) {
    if (FindFirst<MainMenuController>()) SeasonPassManager::ShowPanel({});
  } else if (panel && _sale.goods.offerNoAds) {
    panel->CollectMinimal(Transform().Position(), Reward(RewardType::Load("noads"), 1));
  }
}

}  // namespace quillmoor
