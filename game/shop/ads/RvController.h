#pragma once

#include <string>

#include "engine/Action.h"

namespace quillmoor {

/// Videos that the player watches for a reward.
class RvController {
 public:
  /// For developers: videos are earned without being shown.
  static inline bool debugRvEnabled = false;
  /// Always answers, and once: true when the reward is earned. The type says for the reports what it is for.
  static void ShowRewardedVideo(engine::Action<bool> onComplete, const std::string& rewardedType = "");
};

}  // namespace quillmoor
