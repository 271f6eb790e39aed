#include "game/data/config/levels/DynamicDifficultyRemoteConfig.h"

#include <algorithm>

namespace quillmoor {

float DynamicDifficultyRemoteConfig::GetValue(const std::vector<float>& values, int lvl) const {
  if (values.empty()) return 0;
  const auto range = std::ranges::find_if(ranges, [lvl](int end) { return lvl < end; }) - ranges.begin();
  return values[std::min<size_t>(range, values.size() - 1)];
}

bool DynamicDifficultyRemoteConfig::IsAvailableForLevel(int lvl) const {
  for (size_t i = 0; i + 1 < excludeLevelRanges.size(); i += 2) {
    if (excludeLevelRanges[i] <= lvl && lvl <= excludeLevelRanges[i + 1]) return false;
  }
  return enabled;
}

}  // namespace quillmoor
