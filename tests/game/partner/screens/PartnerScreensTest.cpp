#include "engine/time/Device.h"
#include "engine/ui/Input.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/flow/GameFlowManager.h"
#include "game/flow/NetworkManager.h"
#include "game/menu/BlockUI.h"
#include "game/menu/tutorials/TutorialHandler.h"
#include "game/partner/PartnerEventManager.h"
#include "game/partner/cards/PlayerCard.h"
#include "game/partner/remote/PartnerEventRemoteData.h"
#include "game/partner/screens/PartnerEventFinalPrizePopup.h"
#include "game/partner/screens/PartnerEventMainPopup.h"
#include "game/partner/screens/PartnerEventUI.h"
#include "game/partner/screens/PartnerEventWidget.h"
#include "game/partner/screens/PartnerIntroductionPopup.h"
#include "game/partner/shop/TokenShop.h"
#include "game/partner/slots/SlotMachine.h"
#include "game/partner/slots/SlotRewardItem.h"
#include "game/shop/ErrorPopup.h"
#include "game/shop/store/BundleUI.h"
#include "game/ui/rewards/HatUnlockPopup.h"
#include "server/CollabEvent.pb.h"
#include "tests/game/flow/RoadGame.h"

namespace quillmoor {

using namespace engine;
using server::Trouble;

/// A player of level 31 in the real menu, for whom a partner event has just begun.
class PartnerScreensTest : public RoadGame {
 protected:
  using Event = PartnerEventManager;

  PartnerScreensTest() {
    Start();
    SecondsUntil(&IsMenuOpen);
    RemoteConfigsLoader::partnerEventRemoteConfig.isEnabled = true;
    Profile().levelData().levelNum = 30;
    TutorialData& lessons = Profile().tutorialData();
    lessons.dailyBonusIsComplete = lessons.missionsIsComplete = lessons.missions2IsComplete = true;
    Event::Initialize();
    BeginEvent();
    SecondsUntil(&Event::isInternetAvailable);
  }
  ~PartnerScreensTest() override {
    Device::SetClock({});
    RemoteConfigsLoader::partnerEventRemoteConfig = {};
  }

  void BeginEvent(int hours = 60) {
    oakmere::api::TimingData timing;
    timing.set_end_delta_seconds(-hours * 3600);
    oakmere::api::CollabEventConfig config;
    config.set_version(oakmere::api::CollabEventConfig::V2);
    Server().StartCollabEvent(timing, config);
  }
  /// The player comes back from a level.
  void ReturnToMenu() {
    GameFlowManager::Instance()->LoadMainMenu(true);
    SecondsUntil([] { return !Scenes::IsLoading() && IsMenuOpen(); });
    Wait(1);
  }
  /// Whatever other features have to say by themselves.
  void CloseOtherPopups() {
    for (int i = 0; i < 4; ++i) {
      for (const Ref<Popup>& popup : FindAll<Popup>()) {
        if (popup->isVisible()) popup->Hide();
      }
      Wait(0.5f);
    }
  }
  /// Who knows the event opens it from the menu.
  void OpenEvent() {
    Profile().SetPartnerEventTutorial(7, true);
    Event::SetAcknowledged();
    ReturnToMenu();
    CloseOtherPopups();
    Tap("partnerEvent");
    SecondsUntil(&IsUp<PartnerEventMainPopup>);
    ASSERT_TRUE(IsUp<PartnerEventMainPopup>());
    Wait(2);
  }
  template <class Screen>
  static bool IsUp() {
    const auto screens = FindAll<Screen>();
    return std::ranges::any_of(screens, [](const Ref<Screen>& screen) { return screen->isVisible(); });
  }
  static void TapMiddle() {
    Input::Press({540, 960});
    Input::Release({540, 960});
  }
  /// What a lesson explains invites a finger.
  static void TapPrize() {
    const auto corners = FindFirst<SlotRewardItem>()->Owner().Find<engine::Box>()->Corners();
    const Vector2 middle = (corners[0] + corners[2]) * 0.5f;
    Input::Press(middle);
    Input::Release(middle);
  }
  /// Only this call is disturbed; all are well again without a name.
  void Disturb(const std::string& call) {
    Server().DisturbOnly(call);
    Server().trouble = call.empty() ? Trouble::None : Trouble::Silent;
    NetworkManager::Instance()->server->patience = call.empty() ? 1 : 0.1f;
  }
  server::GameServer& Server() { return *NetworkManager::Instance()->server->InnerServer(); }
  static std::string House(int place = 0) {
    return Event::GetPartnerData()->Partnerships().at(place)->partnership_id();
  }
  template <class T>
  void Await(const Task<T>& task) {
    SecondsUntil([&] { return task.IsDone(); });
    ASSERT_TRUE(task.IsDone());
  }
  void Build(int houses) {
    constexpr int kAll = 5000;  // more than any house needs
    for (int place = 0; place < houses; ++place) Await(Event::IncreasePlayerScoreAsync(House(place), kAll));
  }
  /// The first one that can be visited.
  void TapHouse() {
    interface.LayOut();
    for (const Ref<PlayerCard>& card : FindAll<PlayerCard>()) {
      if (card->state() != PlayerCard::EState::Active) continue;
      const auto corners = card->Owner().Find<engine::Box>()->Corners();
      const Vector2 middle = (corners[0] + corners[2]) * 0.5f;
      Input::Press(middle);
      return Input::Release(middle);
    }
  }
  static int Coins() { return Profile().currencyData().coins; }
  static std::string Lesson() { return TutorialHandler::GetCurrentTutorialKey(); }
};

TEST_F(PartnerScreensTest, TheLessonLeadsFromTheNewsToTheFirstPrize) {
  ReturnToMenu();
  SecondsUntil(&IsUp<PartnerIntroductionPopup>);
  Wait(1);
  EXPECT_EQ(Event::eventTokens(), 4);
  EXPECT_FALSE(IsThere("dailyBonusIntro"));
  Tap("build");
  SecondsUntil(&IsUp<PartnerEventMainPopup>);
  SecondsUntil([] { return Lesson() == "PE_Step_1"; });
  Wait(4);  // friends are found, then the hand points at one of them
  Tap("playerCards");
  SecondsUntil(&IsUp<SlotMachine>);
  SecondsUntil([] { return Lesson() == "PE_Step_2"; });
  Wait(1);
  const int coins = Coins();
  Tap("spinButton");
  for (const char* step : {"PE_Step_3", "PE_Step_4"}) {
    SecondsUntil([step] { return Lesson() == step; });
    EXPECT_EQ(Lesson(), step);
    Wait(1);
    TapMiddle();
  }
  SecondsUntil([] { return Lesson() == "PE_Step_5"; });
  Wait(3);
  EXPECT_EQ(Event::GetPartnership(House())->progress().user_progress() % 75, 18);
  Tap("spinButton");
  SecondsUntil([] { return Lesson() == "PE_Step_6"; });
  Wait(1);
  TapPrize();
  Wait(8);
  EXPECT_TRUE(Profile().tutorialData().isPartnerEventComplete);
  EXPECT_EQ(Event::eventTokens(), 2);
  EXPECT_GT(Coins(), coins) << "the first prize";
  Tap("closeButton");
  SecondsUntil(&IsUp<PartnerEventMainPopup>);
  Wait(1);
  Tap("close");
  Wait(2);
  EXPECT_FALSE(IsUp<PartnerEventMainPopup>());
}

TEST_F(PartnerScreensTest, FourHousesBringTheGrandPrizeAndItsHat) {
  OpenEvent();
  // Then the last friend has been found, too.
  Device::SetClock([now = Device::UtcNow()] { return now + TimeSpan::FromHours(2); });
  Await(Event::StartMatchmaking(true));
  Build(4);
  for (int place = 0; place < 3; ++place) Await(Event::ClaimRewardsAsync(House(place), 0));
  const int coins = Coins();
  Wait(3);
  TapHouse();
  SecondsUntil(&IsUp<SlotMachine>);
  EXPECT_TRUE(IsUp<SlotMachine>());
  // The last house brings three rewards. The player takes the gift, and that ends the event.
  for (int i = 0; i < 20 && !IsUp<PartnerEventFinalPrizePopup>(); ++i) {
    Wait(2);
    TapMiddle();
  }
  ASSERT_TRUE(IsUp<PartnerEventFinalPrizePopup>());
  EXPECT_GT(Coins(), coins) << "paid before it shows";
  Wait(2);
  Tap("takePrize");
  SecondsUntil(&IsUp<HatUnlockPopup>);
  EXPECT_FALSE(IsThere("partnerEvent"));
}

TEST_F(PartnerScreensTest, ASilentServerHoldsNobodyUp) {
  OpenEvent();
  Build(1);
  Tap("close");
  Wait(2);
  for (const char* call : {"CollabEventJoin", "CollabEventSync"}) {
    Disturb(call);
    Tap("partnerEvent");
    EXPECT_LT(SecondsUntil([] { return !BlockUI::IsBlocked; }), 5.1f) << call;
    SecondsUntil(&IsUp<ErrorPopup>);
    EXPECT_TRUE(IsUp<ErrorPopup>()) << call;
    Wait(0.5f);
    FindFirst<ErrorPopup>()->Hide();
    Wait(0.5f);
    EXPECT_FALSE(IsUp<PartnerEventMainPopup>());
    TakeMessages();
  }
  Disturb("");
  Tap("partnerEvent");
  SecondsUntil(&IsUp<PartnerEventMainPopup>);
  EXPECT_TRUE(IsUp<PartnerEventMainPopup>());
}

TEST_F(PartnerScreensTest, AnEventThatEndsUnfinishedPaysWhatWasReachedAndLetsTheMenuGoOn) {
  OpenEvent();
  Build(1);
  Tap("close");
  Wait(1);
  const int coins = Coins();
  Device::SetClock([now = Device::UtcNow()] { return now + TimeSpan::FromHours(61); });
  ReturnToMenu();
  SecondsUntil([this] { return IsThere("goOn"); });
  EXPECT_GT(Coins(), coins);
  EXPECT_EQ(Event::eventTokens(), 0);
  EXPECT_FALSE(IsThere("partnerEvent"));
  Wait(1);
  Tap("goOn");
  Wait(2);
  EXPECT_FALSE(IsThere("goOn"));
}

TEST_F(PartnerScreensTest, TokensAreSoldForCoinsThatThePlayerHas) {
  OpenEvent();
  const int tokens = Event::eventTokens();
  FindFirst<PartnerEventUI>()->OpenTokenShop();
  Wait(1);
  Profile().SetCoins(60);
  const Ref<BundleUI> small = FindFirst<TokenShop>()->Owner().FindChild("small")->Find<BundleUI>();
  small->Click();
  EXPECT_EQ(Event::eventTokens(), tokens + 15) << "paid in the tap";
  EXPECT_EQ(Coins(), 10);
  Wait(3);
  small->Click();
  EXPECT_EQ(Event::eventTokens(), tokens + 15);
  EXPECT_EQ(Coins(), 10);
}

}  // namespace quillmoor
