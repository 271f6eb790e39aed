#include "game/debug/TreasureForecast.h"

#include <algorithm>
#include <cstdio>
#include <vector>

#include "engine/Random.h"
#include "game/core/SavedFiles.h"
#include "game/data/League.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/modes/TreasureIslandRemoteConfig.h"
#include "game/debug/GameSimulation.h"
#include "game/modes/treasure/TreasureIslandManager.h"

namespace quillmoor {

using namespace engine;
using Manager = TreasureIslandManager;

namespace {

constexpr int kRuns = 10'000;
constexpr int kHardEvery = 5;

/// Number of players left after each stage, over all runs.
struct Crews {
  std::vector<int64_t> left;
  std::vector<int> arrived;
};

Crews SimulateRuns(const TreasureIslandInstance& start) {
  Crews crews{std::vector<int64_t>(static_cast<size_t>(start.stageCount) + 1), {}};
  for (int i = 0; i < kRuns; ++i) {
    TreasureIslandInstance run = start;
    const int firstLevel = Random::Int(0, kHardEvery);
    for (run.currentStage = 1; run.currentStage <= run.stageCount; ++run.currentStage) {
      run.DrawSurvivors((firstLevel + run.currentStage) % kHardEvery == 0);
      const auto others = std::ranges::count_if(run.otherPlayers, &TreasureIslandPlayerData::isStillAlive);
      crews.left[static_cast<size_t>(run.currentStage)] += others + 1;
      if (run.currentStage == run.stageCount) crews.arrived.push_back(static_cast<int>(others) + 1);
    }
  }
  std::ranges::sort(crews.arrived);
  return crews;
}

void PrintLeague(League league) {
  SavedFiles::Preferences().SetInt("CurrentLeague", static_cast<int>(league));
  Manager::SetEventInProgress(false);
  const Crews crews = SimulateRuns(Manager::Run());
  const int prize = Manager::GetFinalReward().amount;
  const auto share = [&](size_t hundredth) {
    return prize / crews.arrived[crews.arrived.size() * hundredth / 100];
  };
  std::printf("%-9s", std::string(NameOf(league)).c_str());
  for (size_t stage = 1; stage < crews.left.size(); ++stage)
    std::printf("%4.0f", static_cast<double>(crews.left[stage]) / kRuns);
  std::printf("   %d (mostly %d to %d) of %d\n", share(50), share(90), share(10), prize);
}

}  // namespace

int TreasureForecast::Print() {
  GameSimulation game;
  game.Simulate(100, [](DateTime&) {
    Manager::Initialise();
    std::printf("%d runs. Players left of %d after each stage, and each one's share of the treasure\n", kRuns,
                RemoteConfigsLoader::treasureIslandRemoteConfig.opponentsCount + 1);
    for (int league = 0; league <= static_cast<int>(League::Diamond); ++league)
      PrintLeague(static_cast<League>(league));
  });
  return 0;
}

}  // namespace quillmoor
