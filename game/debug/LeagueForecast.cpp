#include "game/debug/LeagueForecast.h"

#include <stdlib.h>

#include <cstdio>
#include <filesystem>

#include "engine/Random.h"
#include "engine/app/App.h"
#include "engine/content/Catalogue.h"
#include "engine/content/Template.h"
#include "engine/time/Device.h"
#include "game/core/SavedFiles.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/rewards/RewardPanel.h"
#include "game/flow/NetworkManager.h"
#include "game/leagues/LeaguesManager.h"
#include "services/publisher/FolderConfiguration.h"
#include "services/publisher/Tidewell.h"

namespace quillmoor {

using namespace engine;
using services::Tidewell;

namespace {

constexpr int kWeeks = 20;

/// A player's day goes from eight in the morning to ten at night.
void PlayWeek(DateTime& now, int levelsADay) {
  const DateTime monday = now.Date();
  for (int day = 0; day < 7; ++day) {
    for (int level = 0; level < levelsADay; ++level) {
      now = monday + TimeSpan::FromDays(day) + TimeSpan::FromHours(8 + 14.0 * level / levelsADay);
      RewardPanel::Instance()->ApplyReward({RewardType::Load("trophy"), 1});
      LeaguesManager::Instance()->UpdateStanding();
    }
  }
  now = monday + TimeSpan::FromDays(7);
}

void PrintWeek(int week) {
  LeaguesManager& leagues = *LeaguesManager::Instance();
  const LeagueStanding standing = leagues.UpdateStanding();
  const int last = std::max(1, leagues.GetLeagueSimulator().PromotionRank);
  std::string gifts;
  for (const Reward& gift : leagues.GetReward()) gifts += gift.ToString() + "  ";
  std::printf("%4d  %-8s %5d %8d %9d %6d  %s\n", week,
              std::string(NameOf(LeaguesManager::GetCurrentLeague())).c_str(), standing.PlayerRank(),
              standing.Player().score, standing.At(last).score, leagues.PodiumCoins(), gifts.c_str());
}

}  // namespace

int LeagueForecast::Print() {
  App app({.title = "Quillmoor", .isHidden = true});
  // Thousands of levels are saved, which a disk would take minutes for.
  const std::filesystem::path memory = "/dev/shm";
  const auto place = std::filesystem::exists(memory) ? memory : std::filesystem::temp_directory_path();
  std::string folder = (place / "quillmoor-leagues-XXXXXX").string();
  if (!mkdtemp(folder.data())) throw std::runtime_error("There is no room for a saved game in " + folder);
  const Finally cleared([&folder] {
    std::error_code none;
    std::filesystem::remove_all(folder, none);
  });
  // What the delivered game plays with.
  Tidewell::TheConfiguration() =
      MakeLiving<services::FolderConfiguration>(folder, (Catalogue::Folder() / "configuration").string());
  Tidewell::TheConfiguration()->Fetch().Forget();
  for (int frame = 0; frame < 10; ++frame) app.RunLogic(0.1f);
  RemoteConfigsLoader::InitializeAll();
  DateTime now(2025, 3, 10, 0, 0, 0, DateKind::Utc);
  Device::SetZone("GMT");
  Device::SetClock([&now] { return now; });
  Random::Restart(7);
  for (const int levelsADay : {3, 10, 30}) {
    SavedFiles::Use(folder + "/" + ToText(levelsADay));
    now = DateTime(2025, 3, 10, 0, 0, 0, DateKind::Utc);
    const Ref<Scene> lasting(Template::Load("lasting-services")->Show().Scene());
    PlayerProfile& profile = PlayerProfile::Instance();
    NetworkManager::Instance()->InitStorage();
    profile.Setup().Forget();
    while (!profile.dataInitialized) app.RunLogic(0.1f);
    profile.levelData().levelNum = 100;
    for (int frame = 0; frame < 10; ++frame) app.RunLogic(0.1f);
    std::printf("%d levels a day\nweek  league    rank trophies  to climb  coins  gifts\n", levelsADay);
    for (int week = 1; week <= kWeeks; ++week) {
      PlayWeek(now, levelsADay);
      PrintWeek(week);
      LeaguesManager::Instance()->ContinueFromRewards();
    }
    PlayerProfile::Forget();
    for (const Ref<SceneObject>& object : lasting->Roots()) Destroy(object);
    app.RunLogic(0.1f);
  }
  Device::SetClock({});
  Tidewell::Clear();
  return 0;
}

}  // namespace quillmoor
