#include "game/levels/StageSeeds.h"

#include "engine/Format.h"
#include "engine/Random.h"
#include "engine/files/Json.h"
#include "game/core/web/ConnectionManager.h"

namespace quillmoor {

engine::Task<std::vector<int>> StageSeeds::Generate(std::vector<std::string> stageNames) {
  std::vector<int> seeds;
  if (ConnectionManager::isConnected()) seeds = co_await AskServer(stageNames);
  while (seeds.size() < stageNames.size()) seeds.push_back(GenerateSeedOffline());
  co_return seeds;
}

// Switched off until it is built.
engine::Task<std::vector<int>> StageSeeds::AskServer(std::vector<std::string>) {
  co_return std::vector<int>();
}

int StageSeeds::GenerateSeedOffline() {
  return engine::Random::Whole(0, LastSeed);
}

int StageSeeds::GenerateSeedNear(int formerSeed) {
  constexpr int kRange = 5;
  const int seed = engine::Random::Whole(formerSeed - kRange, formerSeed + kRange + 1);
  return seed >= FirstSeed && seed <= LastSeed ? seed : GenerateSeedOffline();
}

std::string StageSeeds::GetLevelSeedJson(const std::vector<int>& seeds) {
  engine::JsonObject members;
  for (const int seed : seeds)
    members.push_back({engine::Format("seed{}", members.size() + 1), engine::JsonValue(seed)});
  return engine::JsonValue(std::move(members)).Write();
}

}  // namespace quillmoor
