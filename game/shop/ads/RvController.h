#pragma once

#include <functional>
#include <string>

#include "engine/Action.h"

namespace quillmoor {

/// Shows rewarded videos.
class RvController {
 public:
  /// For developers: rewards are granted without showing a video.
  static inline bool debugRvEnabled = false;

  /// Shows a rewarded video. `grantReward` runs once, after the video was watched, and its changes are saved
  /// before anything is shown. By then the screen, the level or the day may be over: it must capture by
  /// value, and check each `Ref` before use. `onEnd` is for the screen: it receives true when the reward is
  /// granted, or false when there is nothing more to wait for. A late video may still be rewarded after that.
  /// `rewardedType` tells analytics what the video is for.
  static void ShowRewardedVideo(std::function<void()> grantReward, engine::Action<bool> onEnd,
                                const std::string& rewardedType = "");
};

}  // namespace quillmoor
