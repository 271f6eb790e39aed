#pragma once

#include <string>

#include "engine/Scene.h"

namespace quillmoor {

/// The bar of the slot machine, with the rewards on its way.
class SlotRewardBar {
 public:
  /// One target of a partnership.
  struct InputData {
    std::string sprite;
    int amountReward = 0;
    std::string rewardText;
    int scoreRequired = 0;
    bool isCollected = false;
    /// Of the tokens that come with the reward; empty without them.
    std::string extraTokenText;
  };
};

}  // namespace quillmoor
