#pragma once

#include <stdexcept>
#include <string>

#include "game/data/rewards/RewardType.h"

namespace quillmoor {

/// One spin of the winners wheel, which draws one of the things in it.
struct SpinnerDefinition {
  SpinnerDefinition(std::string newTitle, std::string newDescription, Reward spin)
      : title(std::move(newTitle)), description(std::move(newDescription)), reward(std::move(spin)) {
    if (reward.type && reward.type->resource == RewardType::Resource::Spin) return;
    throw std::invalid_argument(
        "Spinner Definition must be constructed from a reward of resource type Spin.");
  }
  std::string title, description;
  Reward reward;
};

}  // namespace quillmoor
