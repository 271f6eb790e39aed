#include "game/data/config/boosters/MagicWandRemoteConfig.h"

#include "game/core/ArrayWrapper.h"

namespace quillmoor {

const std::map<int, MagicWandReward>& MagicWandRemoteConfig::rewards() const {
  if (!_rewards.empty() || v3Json.empty()) return _rewards;
  const auto read = ArrayWrapper<MagicWandReward>::DeserializeArray(v3Json);
  if (!read) Warn("v3Json is invalid.");
  for (const MagicWandReward& reward : read.value_or(std::vector<MagicWandReward>())) {
    if (!_rewards.emplace(reward.stage, reward).second)
      Warn(engine::Format("v3Json has two rewards for stage {}; only the first one is used.", reward.stage));
  }
  return _rewards;
}

}  // namespace quillmoor
