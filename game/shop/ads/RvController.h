#pragma once

#include <functional>
#include <string>

#include "engine/Action.h"

namespace quillmoor {

/// Videos that the player watches for a reward.
class RvController {
 public:
  /// For developers: videos are earned without being shown.
  static inline bool debugRvEnabled = false;

  /// `pay` gives what the player was offered, once, and it is saved before anything shows it. A video may
  /// come when its screen, its level or the whole day has gone: `pay` keeps what it needs by value, and asks
  /// a `Ref` before it uses one.
  /// `onEnd` is for the screen: true after the payment; false when it need not wait any longer, though a late
  /// video may still pay. The type says for the reports what the video is for.
  static void ShowRewardedVideo(std::function<void()> pay, engine::Action<bool> onEnd,
                                const std::string& rewardedType = "");
};

}  // namespace quillmoor
