#include "game/data/config/shop/SuperRVRemoteConfig.h"

#include "engine/Log.h"
#include "game/core/ArrayWrapper.h"

namespace quillmoor {

std::string SuperRVRemoteConfig::DefaultRewards() {
  return ArrayWrapper<SuperRVReward>::SerializeArray({
      {0, 50, 80, {{ERuleType::UNLIMITED_LIVES, 0}}, {"UnlimitedLives", 15}},
      {1, 50, 80, {{ERuleType::NONE, 0}}, {"Coin", 4}},
      {0, 81, 100, {{ERuleType::NONE, 0}}, {"Coin", 8}},
      {0, 101, 170, {{ERuleType::NONE, 0}}, {"Coin", 10}},
      {0, 171, 320, {{ERuleType::NONE, 0}}, {"Shuffle", 1}},
      {0, 321, 0, {{ERuleType::NONE, 0}}, {"Spin", 1}},
  });
}

const std::vector<SuperRVReward>& SuperRVRemoteConfig::GetRewards() {
  if (calculatedRewards.empty()) ConvertRewards();
  return calculatedRewards;
}

void SuperRVRemoteConfig::ConvertRewards() {
  auto read = ArrayWrapper<SuperRVReward>::DeserializeArray(rewards);
  if (!read) {
    engine::Log::Error("[SuperRVRemoteConfig] The prizes are invalid. Using the built-in defaults.");
    read = ArrayWrapper<SuperRVReward>::DeserializeArray(DefaultRewards());
  }
  calculatedRewards = std::move(*read);
}

std::string SuperRVRemoteConfig::RewardsToJson() const {
  return ArrayWrapper<SuperRVReward>::SerializeArray(calculatedRewards);
}

}  // namespace quillmoor
