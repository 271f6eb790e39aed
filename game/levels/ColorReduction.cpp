#include "game/levels/ColorReduction.h"

#include <algorithm>
#include <numeric>

#include "engine/Format.h"
#include "game/core/SavedFiles.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/levels/ColorReductionRemoteConfig.h"

namespace quillmoor {

std::vector<int> ColorReduction::ForStages(int stageCount) {
  const ColorReductionRemoteConfig& config = RemoteConfigsLoader::colorReductionRemoteConfig;
  std::vector<int> tries, dropped;
  for (int i = 0; i < stageCount; ++i)
    tries.push_back(SavedFiles::Preferences().GetInt(engine::Format("stage{}Attempts", i)));
  const auto hardest = std::ranges::max_element(tries);
  const int sum = std::accumulate(tries.begin(), tries.end(), 0);
  for (auto stage = tries.begin(); stage != tries.end(); ++stage) {
    const bool isTooHard = *stage > config.attempts || (stage == hardest && sum > config.attempts);
    dropped.push_back(config.reduceColorsAfterAttempts && isTooHard ? 1 : 0);
  }
  return dropped;
}

}  // namespace quillmoor
