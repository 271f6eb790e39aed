#pragma once

#include "engine/Scene.h"

namespace quillmoor {

/// The player's league after a won level: the rank climbs as the trophies come in. Switched off until it is
/// built.
class LeaguesLeaderboardManager {
 public:
  /// The result of a level has a place for it.
  static inline bool isReady = false;
  static inline engine::Event<> onScrollAnimationComplete;

  static void Show(bool /*isInstant*/) {}
  static void Hide() {}
  /// The player has earned more; tells when the list stands again.
  static void ReloadAfterRV() { onScrollAnimationComplete(); }
  /// The trophies fly in from a place on the screen.
  static void RunClimbingAnimation(int /*fromRank*/, int /*toRank*/, engine::Vector3 /*trophies*/,
                                   int /*oldScore*/) {}
};

}  // namespace quillmoor
