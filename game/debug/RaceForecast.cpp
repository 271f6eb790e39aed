#include "game/debug/RaceForecast.h"

#include <algorithm>
#include <cstdio>

#include "engine/Random.h"
#include "game/data/PlayerProfile.h"
#include "game/debug/FastTime.h"
#include "game/events/LiveOpManager.h"
#include "game/events/LiveOpPopup.h"
#include "game/events/blockrace/LOBlockRace.h"

namespace quillmoor {

using namespace engine;

namespace {

constexpr int kDays = 200;

struct Results {
  int races = 0, places[4] = {};
  double lastPrize = 0;  // when it was taken, as shares of the races' time
};

LOBlockRace& Race() {
  return dynamic_cast<LOBlockRace&>(*LiveOpManager::GetLiveOp("blockrace"));
}

void Close(const Ref<LiveOpPopup>& popup) {
  if (popup) Destroy(popup->Owner());
}

/// The player looks at the menu: results are read, and the next race begins.
void Visit(Results& results) {
  LOBlockRace& race = Race();
  race.SimulateTimeAway();
  if (race.unreadResults()) {
    const int place = race.Players().front().orderFinished;
    ++results.races;
    ++results.places[place > 3 ? 0 : place];
    results.lastPrize += race.LengthShare();
    Close(race.InstantiateProgressPopup());
  }
  if (race.available() && !race.joinedCurrentInstance()) Close(race.Join());
}

/// From eight in the morning to ten at night, now more, now less.
void PlayDay(DateTime& now, int levelsADay, Results& results) {
  const DateTime morning = now.Date() + TimeSpan::FromHours(8);
  const int levels = Random::Whole(levelsADay / 2, levelsADay * 3 / 2 + 1);
  for (int level = 0; level < levels; ++level) {
    now = morning + TimeSpan::FromHours(14.0 * level / levels);
    Visit(results);
    ++PlayerProfile::Instance().levelData().levelNum;
    LiveOpManager::ReportWin(false);
  }
  now = morning + TimeSpan::FromHours(16);
}

}  // namespace

int RaceForecast::Print() {
  FastTime time;
  std::printf("levels a day  races   1st   2nd   3rd  none  last prize taken after\n");
  for (const int levelsADay : {4, 8, 15, 30}) {
    Results results;
    time.Live(100, [&](DateTime& now) {
      LiveOpManager::Load();
      for (int day = 0; day < kDays; ++day) {
        PlayDay(now, levelsADay, results);
        time.Settle();
      }
    });
    const double share = 100.0 / std::max(1, results.races);
    std::printf("%12d %6d %4.0f%% %4.0f%% %4.0f%% %4.0f%% %4.0f%% of its time\n", levelsADay, results.races,
                share * results.places[1], share * results.places[2], share * results.places[3],
                share * results.places[0], share * results.lastPrize);
  }
  return 0;
}

}  // namespace quillmoor
