#pragma once

#include "engine/Action.h"

namespace quillmoor {

/// Where the player meets an ad between two levels. It reaches the ad network by its name in small letters.
enum class FSPlacementType : int { Default, Win, Game_Over_Replay, Game_Over_Menu };

/// Ads between two levels: the one way to ask for them.
class CustomAdsManager {
 public:
  /// Always answers, and once: true when an ad was shown or this player gets none.
  static void ShowInterstitial(engine::Action<bool> onComplete, bool ignoreConditions,
                               FSPlacementType placement);
};

}  // namespace quillmoor
