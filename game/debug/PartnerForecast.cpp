#include "game/debug/PartnerForecast.h"

#include <algorithm>
#include <cstdio>
#include <map>

#include "game/data/config/RemoteConfigsLoader.h"
#include "game/partner/PartnerEventUtility.h"
#include "server/collab/CollabCompanions.h"
#include "server/collab/CollabPresets.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr int kEvents = 500;
constexpr int kHour = 3600;
constexpr int kLength = (7 * 24 - 12) * kHour;

struct House {
  oakmere::api::CollabEventPartnership goals;
  server::CollabCompanions::Work partner;
  int score = 0, reached = 0;
};

/// One player in one event.
class Life {
 public:
  Life(const server::CollabPresets& presets, int level, int seed) {
    for (int place = 0; place < 4; ++place) {
      House& house = _houses.emplace_back();
      house.goals = presets.For(level, place);
      house.partner = {.seed = seed * 4 + place,
                       .since = place == 3 ? kHour : 0,
                       .ends = kLength,
                       .goal = house.goals.targets().rbegin()->value() / 2};
    }
  }

  void Play(int levelsADay) {
    const auto& config = RemoteConfigsLoader::partnerEventRemoteConfig;
    constexpr int kHardEvery = 5;
    _tokens = config.startTokens;
    for (int level = 0; level < levelsADay * kLength / (24 * kHour); ++level) {
      _now = int64_t{level} * 24 * kHour / levelsADay;
      _tokens += level % kHardEvery == 0 ? config.tokensHardLevel : config.tokensRegularLevel;
      while (_tokens > 0 && !IsDone()) Spin();
    }
    _now = kLength;
    for (House& house : _houses) Collect(house);
  }

  int Finished() const {
    return static_cast<int>(
        std::ranges::count_if(_houses, [](const House& one) { return one.reached == 3; }));
  }
  double days = 7;
  std::map<std::string, int> won;

 private:
  bool IsDone() const { return Finished() == 4; }

  /// Builds one house after the other.
  void Spin() {
    House& house = *std::ranges::find_if(_houses, [](const House& one) { return one.reached < 3; });
    --_tokens;
    const auto symbols = PartnerEventUtility::GetNextSpin();
    const int score = PartnerEventUtility::GetScoreFromSymbols(symbols);
    (PartnerEventUtility::IsFreeTokenTriple(symbols) ? _tokens : house.score) += score;
    for (House& one : _houses) Collect(one);
    if (IsDone()) days = static_cast<double>(_now) / (24 * kHour);
  }

  void Collect(House& house) {
    const int total = house.score + server::CollabCompanions::Score(house.partner, _now);
    while (house.reached < 3 && house.goals.targets(house.reached).value() <= total) {
      for (const auto& reward : house.goals.targets(house.reached++).rewards()) {
        won[reward.type()] += reward.amount();
        if (reward.type() == "Pastry_Token") _tokens += reward.amount();
      }
    }
  }

  std::vector<House> _houses;
  int64_t _now = 0;
  int _tokens = 0;
};

}  // namespace

int PartnerForecast::Print() {
  const server::CollabPresets presets;
  std::printf("levels a day  from level  houses  grand prize  after days  pays for each event\n");
  for (const int level : {30, 150}) {
    for (const int levelsADay : {3, 10, 30}) {
      int houses = 0, prizes = 0;
      double days = 0;
      std::map<std::string, int> won;
      for (int seed = 0; seed < kEvents; ++seed) {
        Life life(presets, level, seed);
        life.Play(levelsADay);
        houses += life.Finished();
        if (life.Finished() == 4) {
          ++prizes;
          days += life.days;
        }
        for (const auto& [type, amount] : life.won) won[type] += amount;
      }
      std::printf("%12d  %10d  %6.1f  %10d%%  %10.1f  ", levelsADay, level, 1.0 * houses / kEvents,
                  100 * prizes / kEvents, days / std::max(1, prizes));
      for (const auto& [type, amount] : won) std::printf("%s %.1f  ", type.c_str(), 1.0 * amount / kEvents);
      std::printf("\n");
    }
  }
  return 0;
}

}  // namespace quillmoor
