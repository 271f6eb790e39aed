#pragma once

#include "game/data/BoosterType.h"

namespace quillmoor {

class OnboardingRemoteConfigV2;

/// What a new player is shown, and from which level on.
class OnboardingManager {
 public:
  static const OnboardingRemoteConfigV2& config();
  static bool isShowBoosterOnboarding();
  static bool isShowDioramaOnboarding();
  static int inLevelTextOnboardingVersion();
  static int dioramaFirstLevel();
  static int leaderboardFirstLevel();
  static int appRaterMinLevel();

  /// Free to use in the level that the player is about to play.
  static bool IsUnlimitedBooster(BoosterType boosterType);
  static bool IsBoosterTutorialVideoActive(BoosterType boosterType);
  static bool IsInGameHandTutorialEnabled(int level, int stage);
  static bool IsInGameHandTutorialLevelEnabled(int level);
  static int GetUnlockLevel(BoosterType boosterType);
};

}  // namespace quillmoor
