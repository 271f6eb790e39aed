#include <fstream>
#include <sstream>

#include "services/publisher/FileAnalytics.h"
#include "services/publisher/FolderConfiguration.h"
#include "services/publisher/LocalAds.h"
#include "services/publisher/SignIn.h"
#include "services/publisher/Tidewell.h"
#include "tests/engine/Game.h"
#include "tests/engine/files/TemporaryFolder.h"

namespace services {

using namespace engine;

namespace {

class PublisherTest : public GameTest {
 protected:
  ~PublisherTest() override { Tidewell::Clear(); }
  std::string Read(const std::string& name) const {
    std::ifstream file(folder.Path() + "/" + name);
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
  }
  void Write(const std::string& name, std::string_view text) const { std::ofstream(folder.Path() + "/" + name) << text; }
  TemporaryFolder folder;
  SceneObject& owner = SceneObject::Create("owner");
};

}  // namespace

TEST_F(PublisherTest, AVideoPaysOnlyWhenItRanToItsEnd) {
  const auto ads = MakeLiving<LocalAds>();
  Tidewell::TheAds() = ads;
  std::string ends;
  const Ads::OnEnd onEnd{owner, [&ends](bool isWhole) { ends += isWhole ? "+" : "-"; }};
  ASSERT_TRUE(Tidewell::IsRewardedVideoAvailable());
  Tidewell::ShowRewardedVideo(onEnd, "lives");
  EXPECT_FALSE(Tidewell::IsRewardedVideoAvailable());
  Tidewell::ShowRewardedVideo(onEnd, "lives");
  EXPECT_EQ(ends, "-") << "one at a time";
  Step(1, 6);
  EXPECT_EQ(ends, "-+");
  EXPECT_FALSE(Tidewell::IsRewardedVideoAvailable()) << "the next one must load first";
  Step(1, 3);
  EXPECT_TRUE(Tidewell::IsRewardedVideoAvailable());
  ads->trouble = Trouble::Fails;
  Tidewell::ShowRewardedVideo(onEnd, "lives");
  EXPECT_EQ(ends, "-+-");
}

TEST_F(PublisherTest, InterstitialsKeepTheirDistanceAndLeavePayersAlone) {
  const auto ads = MakeLiving<LocalAds>();
  Tidewell::TheAds() = ads;
  std::string ends;
  const Ads::OnEnd onEnd{owner, [&ends](bool isWhole) { ends += isWhole ? "+" : "-"; }};
  Tidewell::ShowInterstitial(onEnd, false, "levelcomplete");
  Step(1, 4);
  Tidewell::ShowInterstitial(onEnd, false, "levelcomplete");
  EXPECT_EQ(ends, "+-");
  Tidewell::ShowInterstitial(onEnd, true, "levelcomplete");
  Step(1, 4);
  Tidewell::EnablePremium();
  Tidewell::ShowInterstitial(onEnd, true, "levelcomplete");
  EXPECT_EQ(ends, "+-+-");
}

TEST_F(PublisherTest, EventsKeepTheKindsOfTheirValues) {
  Tidewell::TheAnalytics() = MakeLiving<FileAnalytics>(folder.Path());
  Tidewell::TheAnalytics()->SetSessionValue("league", "Gold");
  Tidewell::TrackCustomEvent("spin", {{"prize", 3}, {"share", 0.5f}, {"isFree", true}, {"note", nullptr}});
  Tidewell::TrackFunnel("ShopFlow", "Shown", 1, {{"z", 1}, {"a", "x"}});
  const std::string text = Read("events.jsonl");
  EXPECT_NE(text.find(R"("event":"spin","data":{"prize":3,"share":0.5,"isFree":true,"note":null},"session":{"league":"Gold"})"),
            std::string::npos)
      << text;
  EXPECT_NE(text.find(R"("step_position":1},"context":{"z":1,"a":"x"})"), std::string::npos) << "in their order";
  const std::string id = Tidewell::TheAnalytics()->UserId();
  EXPECT_EQ(MakeLiving<FileAnalytics>(folder.Path())->UserId(), id) << "a player keeps the id";
}

TEST_F(PublisherTest, OneDamagedConfigurationCostsOnlyItself) {
  Write("LivesRemoteConfig.json", R"({"maxLives": 7})");
  Write("OfferRemoteConfig.json", R"([{"id": 1}, {"id": 2}])");
  Write("ShopRemoteConfig.json", "{\n\"coins\": }");
  Write("player.json", R"({"configurationId": "b12", "segments": ["new", "eu"]})");
  const auto configuration = MakeLiving<FolderConfiguration>(folder.Path());
  configuration->SetTargeting([] { return std::map<std::string, std::string>{{"league", "Gold"}}; });
  auto fetched = configuration->Fetch();
  Step();
  EXPECT_TRUE(fetched.Result());
  EXPECT_EQ(configuration->Item("LivesRemoteConfig"), R"({"maxLives":7})");
  EXPECT_EQ(configuration->Items("OfferRemoteConfig").size(), 2u);
  EXPECT_EQ(configuration->Item("ShopRemoteConfig"), std::nullopt);
  EXPECT_EQ(configuration->Segments().size(), 2u);
  EXPECT_EQ(configuration->sentTargets.at("league"), "Gold");
  ASSERT_EQ(messages.size(), 1u);
  EXPECT_NE(TakeMessages()[0].find("ShopRemoteConfig.json cannot be read: line 2"), std::string::npos);
}

TEST_F(PublisherTest, WhoComesLateHearsThatAllIsReady) {
  std::string heard;
  Tidewell::WhenReady({owner, [&heard] { heard += "a"; }});
  Tidewell::SetReady();
  Tidewell::SetReady();
  Tidewell::WhenReady({owner, [&heard] { heard += "b"; }});
  EXPECT_EQ(heard, "ab");
}

TEST_F(PublisherTest, OneProviderAnswersOnlyWhilePumped) {
  const auto provider = MakeLiving<PumpedSignIn>("games");
  auto code = provider->SignIn();
  Step(0.1f, 5);
  EXPECT_FALSE(code.IsDone());
  for (int i = 0; i < 5; ++i) {
    provider->Pump();
    Step();
  }
  ASSERT_TRUE(code.IsDone());
  const auto first = code.Result();
  auto other = MakeLiving<LocalSignIn>("games")->SignIn();
  Step();
  EXPECT_NE(first, other.Result()) << "each code is good for one use";
}

namespace {
class Cheats : public DebugSection {
 public:
  std::string Title() const override { return "Cheats"; }
  void Build(DebugScreen& screen) override {
    screen.OpenFoldout("Coins");
    DebugControl& label = screen.AddLabel([this] { return ToText(coins); });
    screen.AddButton("More", [this, &label] {
      coins += 10;
      label.Refresh();
    });
    screen.AddInput("Set", "0", [this](const std::string& text) { coins = std::stoi(text); });
    screen.CloseFoldout();
    screen.AddToggle("Rich", false, [this](bool isOn) { coins = isOn ? 999 : 0; });
  }
  int coins = 5;
};
}  // namespace

TEST_F(PublisherTest, TheDebugPanelWorksWithoutAWindow) {
  const auto cheats = std::make_shared<Cheats>();
  Tidewell::ThePanel().Add(cheats);
  DebugScreen* screen = Tidewell::ThePanel().Show("Cheats");
  ASSERT_TRUE(screen);
  EXPECT_TRUE(screen->Press("More"));
  EXPECT_EQ(screen->Controls()[1].text, "15");
  EXPECT_TRUE(screen->Enter("Set", "7") && cheats->coins == 7);
  EXPECT_TRUE(screen->Switch("Rich", true) && cheats->coins == 999);
  EXPECT_FALSE(screen->Press("Less"));
  EXPECT_EQ(Tidewell::ThePanel().Show("Nothing"), nullptr);
}

}  // namespace services
