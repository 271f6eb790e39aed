#include "game/meta/wheel/WheelPrizes.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "game/core/CollectionExtensions.h"
#include "game/core/SavedFiles.h"
#include "game/data/BaseDataStorage.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/shop/RewardsBarRemoteConfig.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

namespace {

bool FitsOnWheel(const Reward& prize) {
  return !prize.empty() && !prize.type->supportsChildren();
}

}  // namespace

bool WheelPrizes::AreValid(const Reward& wheel) {
  return wheel.type && wheel.type->resource == RewardType::Resource::Spin &&
         wheel.type->childCount() == kDivisions && std::ranges::all_of(wheel.type->children, &FitsOnWheel);
}

Reward WheelPrizes::Fill(const RemoteRewardBundle& remote, const Reward& own) {
  Reward wheel = remote.ToReward();
  if (remote.children.empty()) return wheel;
  if (std::ssize(remote.children) != own.type->childCount()) return {};
  const auto filled = std::make_shared<RewardType>(*wheel.type);
  filled->children = own.type->children;
  for (size_t i = 0; i < remote.children.size(); ++i) {
    const Reward prize = remote.children[i].ToReward();
    if (FitsOnWheel(prize)) {
      filled->children[i] = prize;
    } else {
      engine::Log::Warning(
          engine::Format("RewardsBarRemoteConfig: \"{}\" x{} cannot be on a wheel. Using the built-in prize.",
                         remote.children[i].id, remote.children[i].amt));
    }
  }
  wheel.type = filled;
  return wheel;
}

int WheelPrizes::Draw(bool isPaidSpin) {
  const RewardsBarRemoteConfig& config = RemoteConfigsLoader::rewardsBarRemoteConfig;
  const auto isComplete = [](const std::vector<int>& weights) { return weights.size() >= kDivisions; };
  if (!isComplete(config.freeWeights) || !isComplete(config.paidWeights)) {
    return engine::Random::Int(0, kDivisions);
  }
  const std::vector<int>& weights = isPaidSpin ? config.paidWeights : config.freeWeights;
  std::array<int, kDivisions> divisions{};
  std::iota(divisions.begin(), divisions.end(), 0);
  return CollectionExtensions::WeightedRandomization(divisions,
                                                     [&weights](int division) { return weights[division]; });
}

size_t WheelPrizes::DrawFrom(const Reward& wheel) {
  return static_cast<size_t>(AreValid(wheel) ? Draw(false)
                                             : engine::Random::Int(0, wheel.type->childCount()));
}

int WheelPrizes::Grant(const SpinnerDefinition& spin) {
  const int division = Draw(spin.isPaidSpin());
  RewardPanel::Instance()->ApplyRewardWithAnalytics(spin.reward.AsList()[division]);
  spin.onGranted();
  return division;
}

int WheelPrizes::DrawAndGrant(const SpinnerDefinition& spin) {
  const int division = Grant(spin);
  BaseDataStorage::WriteQueuedAtOnce();
  SavedFiles::Preferences().Save();
  return division;
}

}  // namespace quillmoor
