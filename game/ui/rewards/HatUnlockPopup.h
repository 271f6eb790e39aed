#pragma once

#include "engine/Action.h"
#include "game/data/rewards/Reward.h"

namespace quillmoor {

/// Presents a hat that the player has got. Switched off until it is built.
class HatUnlockPopup {
 public:
  struct Timing {
    float showDelay = 0.3f, fadeIn = 0.3f, fadeOut = 0.3f;
  };
  /// `onCollectClick` runs when the player has taken the hat.
  static void Show(const Reward&, engine::Action<> onCollectClick, bool, Timing) { onCollectClick(); }
};

}  // namespace quillmoor
