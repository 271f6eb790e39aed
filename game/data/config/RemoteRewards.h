#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Fields.h"

namespace quillmoor {

/// A reward as remote texts write it: the id of its definition, and how many.
struct RemoteReward {
  std::string id;
  int amt = 0;
  FIELDS(id, amt)
};

/// The same, with what is inside when it is a container.
struct RemoteRewardBundle : RemoteReward {
  std::vector<RemoteReward> children;
  MORE_FIELDS(RemoteReward, children)

  /// Whether the game has it and everything inside.
  bool IsKnown() const;
};

struct RewardConfig {
  RemoteRewardBundle remoteReward;
  FIELDS(remoteReward)
};

struct RewardListConfig {
  std::vector<RemoteRewardBundle> remoteRewards;
  FIELDS(remoteRewards)

  bool AreKnown() const;
};

class RemoteRewardUtils {
 public:
  static bool ValidateRewardID(std::string_view id);
};

}  // namespace quillmoor
