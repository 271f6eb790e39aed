#include "game/levels/progression/DynamicDifficultyController.h"

#include <algorithm>
#include <numeric>

#include "game/data/PlayerProfile.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/levels/DynamicDifficultyRemoteConfig.h"

namespace quillmoor {

void DynamicDifficultyController::Report(bool isWon) {
  const DynamicDifficultyRemoteConfig& config = RemoteConfigsLoader::dynamicDifficultyRemoteConfig;
  PlayerProfile& profile = PlayerProfile::Instance();
  DynamicDifficultyData& data = profile.dynamicDifficultyData();
  std::vector<int>& history = data.matchHistory;
  const std::ptrdiff_t sample = std::max(config.gameSample, 1);

  history.push_back(isWon ? 1 : 0);
  if (std::ssize(history) > sample) history.erase(history.begin(), history.end() - sample);
  if (std::ssize(history) == sample) {
    const float rate = CalculatePercentage();
    const int level = profile.levelData().levelNum;
    if (isWon && rate > config.GetWinPercentageForLevel(level))
      data.currentDifficulty = NextDifficulty(data.currentDifficulty);
    if (!isWon && rate < config.GetLossPercentageForLevel(level))
      data.currentDifficulty = PreviousDifficulty(data.currentDifficulty);
  }
  profile.Write(data).Forget();
}

float DynamicDifficultyController::CalculatePercentage() const {
  const std::vector<int>& history = PlayerProfile::Instance().dynamicDifficultyData().matchHistory;
  if (history.empty()) return 0;
  return static_cast<float>(std::accumulate(history.begin(), history.end(), 0)) /
         static_cast<float>(history.size());
}

QuillmoorDifficulty DynamicDifficultyController::NextDifficulty(QuillmoorDifficulty difficulty) {
  switch (difficulty) {
    case QuillmoorDifficulty::Easy:
      return QuillmoorDifficulty::Medium;
    case QuillmoorDifficulty::Medium:
      return QuillmoorDifficulty::Hard;
    case QuillmoorDifficulty::Hard:
    case QuillmoorDifficulty::Blocker:
      return QuillmoorDifficulty::Blocker;
  }
  return QuillmoorDifficulty::Easy;
}

QuillmoorDifficulty DynamicDifficultyController::PreviousDifficulty(QuillmoorDifficulty difficulty) {
  switch (difficulty) {
    case QuillmoorDifficulty::Blocker:
      return QuillmoorDifficulty::Hard;
    case QuillmoorDifficulty::Hard:
      return QuillmoorDifficulty::Medium;
    default:
      return QuillmoorDifficulty::Easy;
  }
}

}  // namespace quillmoor
