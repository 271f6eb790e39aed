#include "engine/content/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/data/PlayerPurchases.h"
#include "game/data/rewards/RewardType.h"
#include "game/flow/NetworkManager.h"
#include "game/gifts/PaidGifts.h"
#include "game/gifts/ServerGiftPopup.h"
#include "game/levels/LevelAnalytics.h"
#include "server/Gifts.pb.h"
#include "tests/game/flow/RoadGame.h"

namespace quillmoor {

using namespace engine;
using oakmere::api::Gift;
using server::Trouble;

class GiftsTest : public RoadGame {
 protected:
  void OpenMenu() {
    Start();
    SecondsUntil(&IsMenuOpen);
    Wait(2);
  }
  static server::GameServer& Server() { return *NetworkManager::Instance()->server->InnerServer(); }
  static void Send(const std::string& id, const std::map<std::string, int>& items) {
    Gift gift;
    gift.set_id(id);
    for (const auto& [name, amount] : items) (*gift.mutable_items())[name] = amount;
    Server().SendGift(NetworkManager::Instance()->server->userID(), gift);
  }
  static Ref<ServerGiftPopup> Shown() { return FindFirst<ServerGiftPopup>(); }
  static void Claim() { Shown()->Owner().FindBelow<Button>()->Click(); }
};

/// The connection drops, and the game is killed before anything has landed.
TEST_F(GiftsTest, AGiftIsPaidOnceWhateverTheServerHears) {
  OpenMenu();
  Send("sorry for that", {{"Coin", 500}, {"Magnet", 2}});
  OpenMenu();
  const int coins = Profile().currencyData().coins, magnets = Profile().boosterData().boosterMagnet;
  ASSERT_TRUE(Shown());
  Server().trouble = Trouble::Refusing;
  Claim();
  Claim();
  EXPECT_EQ(Profile().currencyData().coins, coins + 500);
  EXPECT_EQ(Profile().boosterData().boosterMagnet, magnets + 2);
  for (int start = 0; start < 2; ++start) {
    OpenMenu();
    EXPECT_FALSE(Shown());
    EXPECT_EQ(Profile().currencyData().coins, coins + 500);
    EXPECT_EQ(Profile().boosterData().boosterMagnet, magnets + 2);
  }
  EXPECT_FALSE(Profile().gifts) << "the server has heard at last";
  EXPECT_FALSE(Profile().HasPlayerMadePurchase());
  TakeMessages();
}

TEST_F(GiftsTest, TheLevelsFiguresTellAGiftFromAPurchase) {
  OpenLevel(3);
  PaidGifts::Pay("a present", [] {});
  EXPECT_FALSE(LevelAnalytics::GetCurrentLevelAnalytics().madeIAP);
  PlayerPurchases().Add("a purchase");
  EXPECT_TRUE(LevelAnalytics::GetCurrentLevelAnalytics().madeIAP);
}

TEST_F(GiftsTest, AGiftOfThingsToComeWaitsForANewerGame) {
  OpenMenu();
  Send("a dragon", {{"Dragon", 1}});
  Send("some coins", {{"Coin", 5}});
  for (const int coins : {5, 0}) {
    OpenMenu();
    const int before = Profile().currencyData().coins;
    if (coins > 0) {
      ASSERT_TRUE(Shown());
      Claim();
      Wait(1);
    }
    EXPECT_EQ(Profile().currencyData().coins, before + coins);
  }
  EXPECT_FALSE(Shown());
  ASSERT_TRUE(Profile().gifts);
  EXPECT_FALSE(PaidGifts::Has("a dragon"));
  EXPECT_FALSE(TakeMessages().empty()) << "the log names what is unknown";
}

TEST_F(GiftsTest, WhatAGiftDoesNotSayStaysAsItWas) {
  OpenMenu();
  const Ref<GiftPopup> popup = Template::Load("gifts/gift-popup")->Show().FindBelow<GiftPopup>();
  const auto words = [&popup] {
    std::string text;
    for (const char* name : {"title", "message"})
      text += popup->Owner().FindChild(name)->Find<Label>()->Text() + "|";
    return text;
  };
  const GiftPopup::Rewards coins{{RewardType::Load("coins3"), 7}};
  popup->LoadGift("Generic.Lives", "For you", coins);
  EXPECT_EQ(words(), "Lives|For you|");
  popup->LoadGift("no key", "Generic.Level", coins);
  EXPECT_EQ(words(), "Lives|Level|") << "what is no key changes no title";
  int thanks = 0;
  popup->LoadGift("", {*popup, [&thanks] { ++thanks; }});
  EXPECT_EQ(words(), "Lives|This is for you. Have fun with it!|");
  const int before = Profile().currencyData().coins;
  popup->OnClaim();
  EXPECT_EQ(Profile().currencyData().coins, before + 7);
  EXPECT_EQ(thanks, 1);
}

TEST_F(GiftsTest, MoreRewardsThanPlacesAreAllPaid) {
  OpenMenu();
  Send("all", {{"Coin", 5},
               {"Undo", 1},
               {"Shuffle", 1},
               {"ExtraSpace", 1},
               {"Magnet", 1},
               {"Trophy", 3},
               {"Pickaxe", 4},
               {"coin", 9}});
  OpenMenu();
  const int pickaxes = Profile().currencyData().pickaxes, coins = Profile().currencyData().coins;
  const int trophies = Profile().currencyData().trophies;
  ASSERT_TRUE(Shown());
  Claim();
  EXPECT_EQ(Profile().currencyData().coins, coins + 5);
  EXPECT_EQ(Profile().currencyData().trophies, trophies + 3);
  EXPECT_EQ(Profile().currencyData().pickaxes, pickaxes + 4);
  EXPECT_EQ(TakeMessages().size(), 1u) << "nobody knows \"coin\"";
}

}  // namespace quillmoor
