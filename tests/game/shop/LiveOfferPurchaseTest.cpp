#include <gmock/gmock.h>

#include "game/liveoffers/ZephroLive.h"
#include "game/shop/live/QuillmoorZephroLiveBridge.h"
#include "services/publisher/LocalAds.h"
#include "tests/game/shop/ShopGame.h"

namespace quillmoor {

using zephro::ZephroLive;

/// The publisher's offers in the running game, which can be killed at each moment of a purchase.
class LiveOfferPurchaseTest : public ShopTest {
 protected:
  LiveOfferPurchaseTest() { BringOffers(); }

  void BringOffers() {
    ZephroLive::Initialize(engine::MakeLiving<QuillmoorZephroLiveBridge>()).Forget();
    run->RunUntil(&ZephroLive::IsInitialized);
  }
  void BuyOffer(const std::string& id) {
    ZephroLive::FeatureClient().Find(id)->Prices().front()->Purchase();
    run->Run(0.5f);
    Note(Moment::Afterwards);
  }
  int Coins() { return Profile().currencyData().coins; }
};

TEST_F(LiveOfferPurchaseTest, MoneyBringsItsGoodsOnceWheneverTheGameEnds) {
  const int before = Coins();
  BuyOffer("weekend-treat");
  EXPECT_EQ(Coins(), before + 400);
  EXPECT_EQ(ZephroLive::FeatureClient().Find("weekend-treat")->Status(),
            zephro::offers::FeatureStatus::PurchasePaid);
  for (const Moment moment : {Moment::Afterwards, Moment::WithGoodsSaved, Moment::WithGoodsUnsaved,
                              Moment::WithReceipt, Moment::WhileAsked}) {
    SCOPED_TRACE(static_cast<int>(moment));
    KillAt(moment);
    BringOffers();
    run->Run(0.5f);
    EXPECT_EQ(Coins(), moment == Moment::WhileAsked ? before : before + 400);
  }
}

/// The shop may sell the same product: whoever was asked last gives what was shown.
TEST_F(LiveOfferPurchaseTest, OnlyWhoWasAskedPays) {
  store->trouble = services::Trouble::NeverAnswers;
  BuyOffer("weekend-treat");
  store->trouble = services::Trouble::None;
  const int before = Coins();
  Buy("quillmoor.smallcoins");
  EXPECT_EQ(Coins(), before + 150);
  BuyOffer("weekend-treat");
  EXPECT_EQ(Coins(), before + 150 + 400);
}

TEST_F(LiveOfferPurchaseTest, CoinsAndGoodsAreSavedTogether) {
  Profile().currencyData().coins = 200;
  const int undos = Profile().boosterData().boosterUndo;
  BuyOffer("toolbox");
  BuyOffer("toolbox");  // too dear by now
  KillAt(Moment::Afterwards);
  EXPECT_EQ(Coins(), 10);
  EXPECT_EQ(Profile().boosterData().boosterUndo, undos + 2);
}

/// The second one is still loading when the first ends.
TEST_F(LiveOfferPurchaseTest, VideosInARowArePaidWithOneGift) {
  services::Tidewell::TheAds() = engine::MakeLiving<services::LocalAds>();
  const int before = Owned()["minutes of lives"];
  BuyOffer("movie-night");
  run->Run(30);
  EXPECT_EQ(Owned()["minutes of lives"], before + 30);
}

}  // namespace quillmoor
