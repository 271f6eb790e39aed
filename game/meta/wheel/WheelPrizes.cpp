#include "game/meta/wheel/WheelPrizes.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "engine/Log.h"
#include "engine/Random.h"
#include "game/core/CollectionExtensions.h"
#include "game/core/SavedFiles.h"
#include "game/data/BaseDataStorage.h"
#include "game/data/config/RemoteConfigsLoader.h"
#include "game/data/config/shop/RewardsBarRemoteConfig.h"
#include "game/ui/rewards/RewardPanel.h"

namespace quillmoor {

bool WheelPrizes::AreValid(const Reward& wheel) {
  return wheel.type && wheel.type->resource == RewardType::Resource::Spin &&
         wheel.type->childCount() == kDivisions &&
         std::ranges::all_of(wheel.type->children, [](const Reward& prize) {
           return !prize.empty() && !prize.type->supportsChildren();
         });
}

int WheelPrizes::Draw(bool isPaidSpin) {
  const RewardsBarRemoteConfig& config = RemoteConfigsLoader::rewardsBarRemoteConfig;
  const auto isComplete = [](const std::vector<int>& weights) { return weights.size() >= kDivisions; };
  if (!isComplete(config.freeWeights) || !isComplete(config.paidWeights)) {
    if (!config.freeWeights.empty() || !config.paidWeights.empty())
      engine::Log::Warning(
          "RewardsBarRemoteConfig: the weights have no effect. Both freeWeights and paidWeights need 8 "
          "entries.");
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
