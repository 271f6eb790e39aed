#include <gmock/gmock.h>

#include "engine/content/Template.h"
#include "game/core/SavedFiles.h"
#include "game/liveoffers/ZephroLive.h"
#include "game/shop/ShopManager.h"
#include "game/shop/kit/Shop.h"
#include "game/shop/store/ShopGoods.h"
#include "game/shop/store/ShopUI.h"
#include "game/shop/store/StarterPack.h"
#include "game/ui/rewards/RewardPreview.h"
#include "tests/game/HeardAnalytics.h"
#include "tests/game/shop/ShopMenu.h"

namespace quillmoor {

using namespace engine;

class ShopScreenTest : public ShopMenu {
 protected:
  static Ref<ShopUI> Shown() {
    for (const Ref<ShopUI>& shop : FindAll<ShopUI>()) {
      if (shop->isVisible()) return shop;
    }
    return {};
  }
};

TEST_F(ShopScreenTest, EachWayLeadsToTheShop) {
  OpenMenu();
  EXPECT_FALSE(Shown());
  Tap("coins");
  Wait(0.5f);
  EXPECT_TRUE(Shown());
  ShopManager::HideUI();
  Wait(0.5f);
  EXPECT_FALSE(Shown());
  Tap("settings");
  Wait(1);
  Tap("noAdsButton");
  Wait(0.5f);
  EXPECT_TRUE(Shown());
}

TEST_F(ShopScreenTest, BoughtCoinsAreThereAtOnceAndTheCounterFollows) {
  OpenMenu();
  Tap("coins");
  Wait(1);
  const int coins = Coins();
  Shop::Purchase("quillmoor.mediumcoins");
  Wait(0.2f);
  EXPECT_EQ(Coins(), coins + 650);
  Wait(4);
  EXPECT_TRUE(Shown());
}

TEST_F(ShopScreenTest, ThePublisherHearsWhetherItsShopCameInTime) {
  OpenMenu();
  const auto analytics = HeardAnalytics::Listen();
  RemoteConfigsLoader::shopRemoteConfig.dynamicShop = true;
  zephro::ZephroLive::Forget();
  Tap("coins");
  Wait(0.5f);
  ShopManager::HideUI();
  EXPECT_THAT(analytics->events, testing::Contains("shop_open_failed"));
  EXPECT_THAT(analytics->events, testing::Not(testing::Contains("shop_opened")));
  RemoteConfigsLoader::shopRemoteConfig = {};
}

/// The pack is offered once at each of some levels, and never to somebody who has it.
TEST_F(ShopScreenTest, TheStarterPackIsForWhoCanStillBuyIt) {
  OpenMenu();
  Tap("coins");
  Wait(0.5f);
  const auto isOffered = [] {
    const auto products = FindAll<ShopBundleView>();
    return std::ranges::any_of(products, [](const Ref<ShopBundleView>& view) {
      return view->Owner().IsActive() && view->ProductId() == StarterPack::kProductId;
    });
  };
  EXPECT_TRUE(isOffered());
  Shop::Purchase(StarterPack::kProductId);
  Wait(1);
  EXPECT_FALSE(isOffered());
  EXPECT_TRUE(StarterPack::IsBought());
}

TEST_F(ShopScreenTest, AVideoPaysFreeCoinsOnceADay) {
  OpenMenu();
  RemoteConfigsLoader::coinsRewardedVideoRemoteConfig = {.isEnabled = true, .unlockLevel = 1};
  Tap("coins");
  Wait(1);
  const int coins = Coins();
  Tap("watch");
  Wait(8);
  EXPECT_EQ(Coins(), coins + 5);
  Tap("watch");
  Wait(8);
  EXPECT_EQ(Coins(), coins + 5);
  RemoteConfigsLoader::coinsRewardedVideoRemoteConfig = {};
}

TEST_F(ShopScreenTest, ALiveOfferShowsAllThatItSells) {
  using enum RewardType::Resource;
  OpenMenu();
  const Ref<ShopGoods> goods = Template::Load("shop/live-offer")->Show().FindBelow<ShopGoods>();
  ShopBundle bundle;
  int kinds = 0;
  for (const RewardType::Resource kind : {Coin, UnlimitedLives, Undo, Shuffle, ExtraSpace, Magnet, Trophy,
                                          Pickaxe, Pastry_Token, UnlimitedUndo}) {
    bundle.Add(kind, 60);
    goods->Show(bundle);
    const auto tiles = goods->Owner().FindAllBelow<RewardPreview>();
    EXPECT_EQ(
        std::ranges::count_if(tiles, [](const auto& tile) { return tile->Owner().IsActiveInHierarchy(); }),
        ++kinds);
  }
}

}  // namespace quillmoor
