#include "game/modes/calendar/MinigameCalendarRewards.h"

#include <algorithm>

#include "engine/content/ContentCheck.h"
#include "game/core/AssetAddressUtils.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/modes/BusMinigameRemoteConfig.h"

namespace quillmoor {

namespace {

constexpr const char* kAddress = "calendar/rewards";
[[maybe_unused]] const bool isFileKnown = engine::ContentCheck::AddJson<MinigameCalendarRewards>(kAddress);

const BusMinigameRemoteConfig& Config() {
  return RemoteConfigsLoader::busMinigameRemoteConfig;
}

}  // namespace

const MinigameCalendarRewards& MinigameCalendarRewards::Load() {
  static const auto rewards = [] {
    const auto read = AssetAddressUtils::LoadAssetSync<MinigameCalendarRewards>(kAddress);
    return read ? *read : MinigameCalendarRewards();
  }();
  return rewards;
}

int MinigameCalendarRewards::LevelsPerRewards() const {
  return std::max(1, Config().rewardsEnabled ? Config().levelsPerReward : levelsPerReward);
}

std::vector<Reward> MinigameCalendarRewards::Rewards() const {
  if (Config().RewardsEnabled()) return Config().Config()->Rewards();
  std::vector<Reward> own;
  for (const RemoteRewardBundle& reward : rewards) own.push_back(reward.ToFilledReward());
  return own;
}

std::vector<MinigameCalendarRewards::Marker> MinigameCalendarRewards::Track(int daysInMonth) const {
  constexpr int kMaxOnTheWay = 3;
  std::vector<int> days;
  for (int i = 1; i <= kMaxOnTheWay && i * LevelsPerRewards() < daysInMonth; ++i)
    days.push_back(i * LevelsPerRewards());
  days.push_back(daysInMonth);

  const std::vector<Reward> all = Rewards();
  std::vector<Marker> track;
  for (size_t i = 0; i < std::min(days.size(), all.size()); ++i) track.push_back({days[i], all[i]});
  if (track.size() == days.size()) track.back().reward = all.back();
  return track;
}

}  // namespace quillmoor
