#include "game/levels/StageSeeds.h"

#include <numeric>

#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/files/Json.h"
#include "game/core/CollectionExtensions.h"
#include "game/core/web/ConnectionManager.h"
#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/levels/DynamicDifficultyRemoteConfig.h"
#include "game/data/server/NetworkClientHandler.h"
#include "game/flow/GameFlowManager.h"
#include "game/levels/progression/ProgressionManager.h"
#include "server/Seeds.pb.h"

namespace quillmoor {

namespace api = oakmere::api;

namespace {

std::vector<int> DrawAll(size_t count) {
  std::vector<int> seeds;
  while (seeds.size() < count) seeds.push_back(StageSeeds::GenerateSeedOffline());
  return seeds;
}

/// Returns true if the server chooses the seeds by the player's difficulty grade. Otherwise it only sends
/// weights for a random choice.
bool IsGraded() {
  const int level = PlayerProfile::Instance().levelData().levelNum + 1;
  return RemoteConfigsLoader::dynamicDifficultyRemoteConfig.IsAvailableForLevel(level) &&
         !GameFlowManager::Instance()->IsInAllStarArena();
}

int DrawByWeight(const api::StageSeeds& stage) {
  std::vector<int> candidates(StageSeeds::LastSeed);
  std::iota(candidates.begin(), candidates.end(), StageSeeds::FirstSeed);
  const auto& overrides = stage.weight_overrides();
  return CollectionExtensions::WeightedRandomization(candidates, [&](int seed) {
    const auto found = overrides.find(engine::ToText(seed));
    return found == overrides.end() ? stage.default_weight() : found->second;
  });
}

}  // namespace

engine::Task<std::vector<int>> StageSeeds::Generate(std::vector<std::string> stageNames) {
  if (!ConnectionManager::isConnected()) co_return DrawAll(stageNames.size());
  if (IsGraded()) {
    api::QuillmoorLevelSeedsGetReq request;
    api::QuillmoorLevelSeedsRequest& level = *request.add_requests();
    level.mutable_stage_ids()->Add(stageNames.begin(), stageNames.end());
    level.set_difficulty(static_cast<api::QuillmoorDifficulty>(
        PlayerProfile::Instance().dynamicDifficultyData().currentDifficulty));
    const auto response = co_await NetworkClientHandler::QuillmoorLevelSeedsGetAsync(request);
    co_return Take(response.get(), stageNames);
  }
  api::StageSeedsGetReq request;
  request.mutable_stage_ids()->Add(stageNames.begin(), stageNames.end());
  const bool isLooped = ProgressionManager::Instance()->GetLoopedLevelNumber() != 0;
  request.set_progression(isLooped ? api::STAGE_SEEDS_PROGRESSION_LOOP : api::STAGE_SEEDS_PROGRESSION_MAIN);
  const auto response = co_await NetworkClientHandler::StageSeedsGetAsync(request);
  co_return Draw(response.get(), stageNames);
}

std::vector<int> StageSeeds::Take(const api::QuillmoorLevelSeedsGetResp* response,
                                  const std::vector<std::string>& stageNames) {
  if (!response || response->seeds().empty()) return DrawAll(stageNames.size());
  const auto& chosen = response->seeds(0).seeds();
  std::vector<int> seeds;
  for (const std::string& stage : stageNames) {
    const auto found = chosen.find(stage);
    if (found == chosen.end()) {
      engine::Log::Error("[LevelLoader] Didn't receive any seed for Stage:" + stage);
      seeds.push_back(0);
      continue;
    }
    seeds.push_back(found->second.seed());
    engine::Log::Warning(engine::Format("Level {0} Got seed: {1} with difficulty {2}", stage, seeds.back(),
                                        static_cast<int>(found->second.difficulty())));
  }
  return seeds;
}

std::vector<int> StageSeeds::Draw(const api::StageSeedsGetResp* response,
                                  const std::vector<std::string>& stageNames) {
  if (!response || response->seeds().empty()) return DrawAll(stageNames.size());
  std::vector<int> seeds;
  for (const std::string& stage : stageNames) {
    const auto found = response->seeds().find(stage);
    const bool isKnown = found != response->seeds().end();
    if (!isKnown) engine::Log::Warning("[Seeds] No seeds response for stage " + stage);
    seeds.push_back(isKnown ? DrawByWeight(found->second) : GenerateSeedOffline());
  }
  return seeds;
}

int StageSeeds::GenerateSeedOffline() {
  return engine::Random::Int(0, LastSeed);
}

int StageSeeds::GenerateSeedNear(int previousSeed) {
  constexpr int kRange = 5;
  const int seed = engine::Random::Int(previousSeed - kRange, previousSeed + kRange + 1);
  return seed >= FirstSeed && seed <= LastSeed ? seed : GenerateSeedOffline();
}

std::string StageSeeds::GetLevelSeedJson(const std::vector<int>& seeds) {
  engine::JsonObject members;
  for (const int seed : seeds)
    members.push_back({engine::Format("seed{}", members.size() + 1), engine::JsonValue(seed)});
  return engine::JsonValue(std::move(members)).Write();
}

}  // namespace quillmoor
