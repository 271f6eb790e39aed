#include "game/shop/store/ShopCoinPack.h"

#include "engine/time/DeviceFormat.h"
#include "engine/ui/Label.h"
#include "engine/ui/PictureView.h"
#include "game/ui/controls/StatusBarCoins.h"

namespace quillmoor {

using namespace engine;

COMPONENT(ShopCoinPack, ShopProduct, coinsImage, coinsText, firstTimeOldCoinsText)

namespace {

const char* PictureFor(int coins) {
  if (coins < 1000) return "coins";
  if (coins < 5000) return "coins-many";
  return coins < 15000 ? "coins-chest" : "coins-chests";
}

}  // namespace

void ShopCoinPack::Init(const Sale& sale, int coins) {
  Offer(sale);
  coinsImage->SetPicture(PictureFor(coins));
  coinsText->SetText(DeviceFormat::Number(sale.goods.coinsAmt));
  firstTimeOldCoinsText->Owner().SetActive(sale.goods.coinsAmt != coins);
  firstTimeOldCoinsText->SetText(DeviceFormat::Number(coins));
}

void ShopCoinPack::OnBought() {
  StatusBarCoins::FlyIn(Offered().goods.coinsAmt, coinsImage->Transform().Position());
}

}  // namespace quillmoor
