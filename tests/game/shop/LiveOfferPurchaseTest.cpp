#include <gmock/gmock.h>

#include "game/core/AssetAddressUtils.h"
#include "game/liveoffers/ZephroLive.h"
#include "game/shop/live/QuillmoorZephroLiveBridge.h"
#include "game/shop/live/UIOffersConfig.h"
#include "services/publisher/LocalAds.h"
#include "tests/game/shop/ShopGame.h"

namespace quillmoor {

using zephro::ZephroLive;

namespace {

/// The files are kept at each step, as they are when the phone ends the game there.
struct WatchedBridge : QuillmoorZephroLiveBridge {
  std::function<void(Moment)> note;
  void CurrencyDebit(const std::string& currency, int amount) override {
    note(Moment::WhileAsked);
    QuillmoorZephroLiveBridge::CurrencyDebit(currency, amount);
    note(Moment::WithReceipt);
  }
  void ShowRewardedVideo(engine::Action<bool> onEnd) override {
    note(Moment::WhileAsked);
    QuillmoorZephroLiveBridge::ShowRewardedVideo({*this, [this, onEnd](bool isWatched) {
                                                    note(Moment::WithReceipt);
                                                    onEnd(isWatched);
                                                  }});
  }
  bool RewardingMethod(const zephro::offers::Transaction& transaction) override {
    note(Moment::WithGoodsUnsaved);
    const bool isGiven = QuillmoorZephroLiveBridge::RewardingMethod(transaction);
    note(Moment::WithGoodsSaved);
    return isGiven;
  }
};

}  // namespace

/// The publisher's offers in the running game, which can be killed at each moment of a purchase.
class LiveOfferPurchaseTest : public ShopTest {
 protected:
  LiveOfferPurchaseTest() { BringOffers(); }

  void BringOffers() {
    const auto bridge = engine::MakeLiving<WatchedBridge>();
    bridge->note = [this](Moment moment) { Note(moment); };
    ZephroLive::Initialize(bridge).Forget();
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

/// Either nothing has happened, or price and goods have changed hands.
TEST_F(LiveOfferPurchaseTest, WhatCostsNoMoneyIsPaidAndGivenTogetherWheneverTheGameEnds) {
  struct Case {
    const char* offer;
    std::map<std::string, int> change;
  };
  for (const Case& c : {Case{"toolbox", {{"coins", -190}, {"undo", 2}, {"shuffle", 2}, {"extra space", 1}}},
                        {"movie-night", {{"minutes of lives", 30}}},
                        {"welcome-present", {{"coins", 30}, {"undo", 1}}}}) {
    SCOPED_TRACE(c.offer);
    run.reset();
    std::filesystem::remove_all(folder.Path());
    std::filesystem::create_directories(folder.Path());
    StartGame();
    Profile().currencyData().coins = 200;
    Profile().Write(Profile().currencyData()).Forget();
    BaseDataStorage::WriteQueuedAtOnce();
    BringOffers();
    services::Tidewell::TheAds() = engine::MakeLiving<services::LocalAds>();
    const std::map<std::string, int> before = Owned();
    std::map<std::string, int> after = before;
    for (const auto& [name, amount] : c.change) after[name] += amount;
    for (const Moment moment : {Moment::WhileAsked, Moment::WithReceipt})
      Note(moment);  // free things cost nothing
    BuyOffer(c.offer);
    run->Run(30);
    Note(Moment::Afterwards);
    EXPECT_EQ(Owned(), after);
    for (const Moment moment : {Moment::Afterwards, Moment::WithGoodsSaved, Moment::WithGoodsUnsaved,
                                Moment::WithReceipt, Moment::WhileAsked}) {
      SCOPED_TRACE(static_cast<int>(moment));
      KillAt(moment);
      BringOffers();
      ZephroLive::TransactionRegistry()->RewardPaid();
      run->Run(0.5f);
      EXPECT_EQ(Owned(), moment >= Moment::WithGoodsSaved ? after : before);
    }
  }
}

TEST(UIOffersConfig, NamesPicturesThatExist) {
  const auto config = AssetAddressUtils::LoadAssetSync<UIOffersConfig>("liveoffers/UIOffersConfig");
  ASSERT_TRUE(config);
  for (const auto* list : {&config->items, &config->popups, &config->badges}) {
    EXPECT_EQ(std::ranges::count(*list, "default", &UIOffersConfig::SpriteEntry::id), 1);
    for (const auto& [id, sprite] : *list)
      EXPECT_TRUE(AssetAddressUtils::IDExists("pictures/" + sprite)) << id << ": " << sprite;
  }
  EXPECT_EQ(UIOffersConfig::GetItemImageById("Coins"), "coin");
  EXPECT_EQ(UIOffersConfig::GetPopupImageById("of next year"), "pack-starter");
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
