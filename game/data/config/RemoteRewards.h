#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Fields.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// A reward as remote texts write it: the id of its definition, and how many.
struct RemoteReward {
  std::string id;
  int amt = 0;
  FIELDS(id, amt)

  /// Whether the game has it, and pays any of it.
  bool IsPrize() const;
  /// Without a type when the game has no such reward.
  Reward ToReward() const;
};

/// The same, with what is inside when it is a container.
struct RemoteRewardBundle : RemoteReward {
  std::vector<RemoteReward> children;
  MORE_FIELDS(RemoteReward, children)

  /// Whether the game has it and everything inside.
  bool IsKnown() const;
  /// With its own children in place of those of the definition.
  Reward ToFilledReward() const;
  /// What is inside, or else the reward itself. One that would pay nothing takes nothing from the others.
  std::vector<Reward> Contents() const;
};

struct RewardConfig {
  RemoteRewardBundle remoteReward;
  FIELDS(remoteReward)

  quillmoor::Reward Reward() const { return remoteReward.ToFilledReward(); }
};

struct RewardListConfig {
  std::vector<RemoteRewardBundle> remoteRewards;
  FIELDS(remoteRewards)

  bool AreKnown() const;
  /// Converted once; empty when there are none.
  const std::vector<Reward>& Rewards() const;
  Reward GetReward(int index) const { return remoteRewards.at(static_cast<size_t>(index)).ToReward(); }

  mutable std::vector<Reward> convertedRewards;  // kept by `Rewards`
};

class RemoteRewardUtils {
 public:
  static bool ValidateRewardID(std::string_view id);
};

}  // namespace quillmoor
