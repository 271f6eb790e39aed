#pragma once

#include "game/shop/store/ShopProduct.h"

namespace engine {
class Label;
class PictureView;
}  // namespace engine

namespace quillmoor {

/// A tile of the shop with coins. While the first purchase brings more, it shows both amounts.
class ShopCoinPack : public ShopProduct {
  WIRED
 public:
  /// `coins` without the bonus.
  void Init(const Sale& sale, int coins);

 protected:
  void OnBought() override;

 private:
  engine::Ref<engine::PictureView> coinsImage;
  engine::Ref<engine::Label> coinsText, firstTimeOldCoinsText;
};

}  // namespace quillmoor
