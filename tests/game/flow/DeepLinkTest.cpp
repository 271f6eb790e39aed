#include <gmock/gmock.h>

#include "game/events/LiveOpManager.h"
#include "game/events/blockrace/LOBlockRace.h"
#include "game/flow/DeeplinkManager.h"
#include "services/phone/DesktopPhone.h"
#include "services/phone/PhoneServices.h"
#include "tests/game/RecordingAnalytics.h"
#include "tests/game/flow/FullGame.h"
#include "tests/game/ui/Wiring.h"

namespace quillmoor {

using namespace engine;
using services::PhoneServices;
using testing::ElementsAre;

namespace {

/// Ids of the events whose popup was opened.
std::vector<std::string> opened;

class LinkedEvent : public LOBlockRace {
 public:
  static void Add(const std::string& id, bool isOn, bool hasNews) {
    SceneObject& object = SceneObject::Create(id, LiveOpManager::Instance()->Owner());
    LinkedEvent& event = object.Add<LinkedEvent>();
    Set(static_cast<LiveOp&>(event), "_saveId", id);
    event._isOn = isOn;
    event._hasNews = hasNews;
    object.SetActive(true);
  }
  void Load() override { enabled = _isOn; }
  bool shouldShowBadge() const override { return _hasNews; }
  void InstantiatePopup(LiveOpJoinSource source, Action<> onClose) override {
    opened.push_back(saveId() + (source == LiveOpJoinSource::Popup ? "" : " by its badge"));
    onClose();
  }

 private:
  bool _isOn = false, _hasNews = false;
};

class LinkAnalytics : public RecordingAnalytics {
 public:
  std::map<std::string, std::string> latest;  // by the event's name
  void TrackEvent(const std::string& name, services::EventProperties properties,
                  services::EventProperties) override {
    latest[name] = JsonValue(std::move(properties)).Write();
  }
};

class DeepLinkTest : public FullGame {
 protected:
  ~DeepLinkTest() override {
    End();
    opened.clear();
  }
  void StartWith(const std::string& link) {
    PhoneServices::ThePhone() = MakeTracked<services::DesktopPhone>("quillmoor", link);
    Start();
    LinkedEvent::Add("GemHunt", true, true);
    LinkedEvent::Add("Over", true, false);
    LinkedEvent::Add("Off", false, true);
    analytics = MakeTracked<LinkAnalytics>();
    services::Tidewell::TheAnalytics() = analytics;
  }

  std::shared_ptr<LinkAnalytics> analytics;
};

}  // namespace

TEST_F(DeepLinkTest, ALinkOpensOnlyTheEventThatItNames) {
  const struct {
    std::string link;
    bool leadsIn;
  } cases[] = {{"quillmoor://app/MainMenu?gemhunt", true},
               {"QUILLMOOR://app/mainmenu?GemHunt?more", true},
               {"quillmoor://app/MainMenu", false},
               {"quillmoor://app/GameScene?GemHunt", false},
               {"quillmoor://app?GemHunt", false},
               {"quillmoor:GemHunt", false},
               {"quillmoor://app/MainMenu?Over", false},
               {"quillmoor://app/MainMenu?Off", false},
               {"quillmoor://app/MainMenu?seasonpass", false},  // there is no active season pass
               {"quillmoor://app/MainMenu?../../menu/main-menu", false},
               {"quillmoor://app/MainMenu?lives/lives", false},
               {"https://app/MainMenu?GemHunt", false}};
  for (const auto& [link, leadsIn] : cases) {
    opened.clear();
    StartWith(link);
    EXPECT_LT(SecondsUntil(&IsMenuOpen), 20) << link;
    Wait(0.5f);
    EXPECT_EQ(opened, leadsIn ? std::vector<std::string>{"GemHunt"} : std::vector<std::string>()) << link;
    EXPECT_EQ(analytics->latest.contains("deeplink_triggered"), leadsIn) << link;
  }
}

TEST_F(DeepLinkTest, ALinkDuringTheStartReplacesTheFirstOneAndIsReported) {
  StartWith("quillmoor://app/MainMenu?Over");
  PhoneServices::ThePhone()->Open("quillmoor://app/MainMenu?gemhunt");
  SecondsUntil(&IsMenuOpen);
  Wait(0.5f);
  EXPECT_THAT(opened, ElementsAre("GemHunt"));
  const std::string told = R"({"deeplink":"quillmoor://app/MainMenu?gemhunt","parameter":"gemhunt"})";
  EXPECT_EQ(analytics->latest["deeplink_opened"], told);
  EXPECT_EQ(analytics->latest["deeplink_triggered"], told);

  bool isClosed = false;
  DeeplinkManager::Instance()
      ->MainMenuDeeplink({*DeeplinkManager::Instance(), [&isClosed] { isClosed = true; }})
      .Forget();
  EXPECT_TRUE(isClosed);
  EXPECT_EQ(opened.size(), 1u) << "a link opens its screen only once";
}

}  // namespace quillmoor
