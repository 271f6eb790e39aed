#include <cstdio>
#include <cstdlib>
#include <map>
#include <set>

#include "engine/time/Device.h"
#include "game/events/LiveOpManager.h"
#include "game/flow/NetworkManager.h"
#include "game/play/AIPlayer.h"
#include "game/ui/View.h"
#include "services/publisher/Tidewell.h"
#include "tests/game/flow/DeliveredGame.h"

namespace quillmoor {

using namespace engine;
using server::Trouble;
using services::WebTrouble;

namespace {

/// What the publisher hears of each balance: all that came in, and all that went out.
class Ledger : public services::Analytics {
 public:
  void TrackEvent(const std::string& name, services::EventProperties properties,
                  services::EventProperties) override {
    if (name != "item_transaction") return;
    const JsonValue event(std::move(properties));
    const int units = event["units"].Or(0);
    (event["direction"].Or("") == "in" ? in : out)[event["item_name"].Or("")] += units;
  }
  void TrackAttribution(const std::string&) override {}
  void SetSessionValue(const std::string&, JsonValue) override {}
  const services::PlayHistory& History() const override { return _history; }
  std::string SessionId() const override { return ""; }
  std::string GameRoundId() const override { return ""; }

  std::map<std::string, int> in, out;

 private:
  services::PlayHistory _history;
};

/// A new player's first weeks, with the real calendar: some visits a day, a level each. The store, videos
/// and the server are in another mood each time.
class FirstMonthTest : public DeliveredGame {
 protected:
  FirstMonthTest() : DeliveredGame(5) {
    Device::SetZone("GMT");
    Device::SetClock([this] { return _start + TimeSpan::FromSeconds(Clock::Now()); });
  }
  ~FirstMonthTest() override {
    End();
    Device::SetClock({});
  }
  void StartServices() override {
    DeliveredGame::StartServices();
    services::Tidewell::TheAnalytics() = ledger;
    store->answer = [this](const services::Product&) { return random.Below(3) == 0; };
    store->trouble = ads->trouble = random.Below(6) == 0 ? services::Trouble::Fails : services::Trouble::None;
  }

  void Visit(int levels) {
    const bool isOffline = random.Below(6) == 0;
    Start(isOffline ? Trouble::Gone : Trouble::None, isOffline ? WebTrouble::Unreachable : WebTrouble::None);
    ASSERT_LT(SecondsUntil(&IsMenuOpen), 15);
    for (int level = 0; level < levels; ++level) {
      GoOn();
      if (HasFatalFailure()) return;
      PlayBoard(random.Below(4) == 0 ? 100 : 3, random.Below(1 << 20));
    }
    GoOn();
  }
  /// Until the next level runs.
  void GoOn() {
    constexpr int kMostTaps = 600;
    for (int taps = 0; !IsPlaying(); ++taps) {
      ASSERT_LT(taps, kMostTaps) << "the player cannot go on\n" << WhereAmI();
      Profile().livesController().AddLives(1, false, true);  // they come back with time
      Look();
      TapSomething();
    }
  }
  void Look() {
    for (const Ref<View>& view : FindAll<View>()) {
      if (view->isVisible()) seen.insert(std::string(view->ClassOf().name));
    }
  }

  /// The next visit begins then.
  void MoveTo(int day, int hour) {
    End();
    loop = std::make_unique<Loop>();
    _start = DateTime(2025, 3, 10, hour, 0, 0, DateKind::Utc) + TimeSpan::FromDays(day);
  }
  void PrintDay(int day) {
    const CurrencyData& currency = Profile().currencyData();
    std::printf("%3d  %5d  %6d %6d %6d  %d", day + 1, Profile().levelData().levelNum + 1, ledger->in["Coin"],
                ledger->out["Coin"], currency.coins, Profile().livesData().livesAmount);
    for (const std::string& view : seen) {
      if (_known.insert(view).second) std::printf(" %s", view.c_str());
    }
    std::puts("");
    std::fflush(stdout);
    seen.clear();
  }

  std::shared_ptr<Ledger> ledger = MakeLiving<Ledger>();
  std::set<std::string> seen;

 private:
  DateTime _start{2025, 3, 10, 8, 0, 0, DateKind::Utc};
  std::set<std::string> _known;
};

}  // namespace

TEST_F(FirstMonthTest, NothingHoldsThePlayerAndEachCoinIsAccountedFor) {
  const bool isLong = std::getenv("QUILLMOOR_LONG");
  const int days = isLong ? 30 : 1;
  if (isLong) std::puts("day  level  earned  spent   has  lives  new screens");
  for (int day = 0; day < days && !HasFailure(); ++day) {
    for (const int hour : isLong ? std::vector{8, 13, 20} : std::vector{8}) {
      SCOPED_TRACE(Format("day {}, {} o'clock", day + 1, hour));
      MoveTo(day, hour);
      Visit(1);
      EXPECT_EQ(Profile().currencyData().coins, ledger->in["Coin"] - ledger->out["Coin"]);
      std::erase_if(messages,
                    [](const std::string& message) { return message.starts_with("Oakmere Failure"); });
    }
    if (isLong) PrintDay(day);
  }
}

}  // namespace quillmoor
